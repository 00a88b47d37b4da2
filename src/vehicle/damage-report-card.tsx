/*
 * Offers a row with a button that opens the damage report for a vehicle, where the rental setting
 * allows it. A press is tracked at once, and the navigation is then handed as a callback to the
 * runner for authorized actions.
 */
import { useSelectedVehicle } from '#/backend/queries';
import { RootRoute } from '#/backend/routes';
import { ActionRow } from '#/components/action-row';
import { Settings, useSettings } from '#/components/settings';
import { Button } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { NavigationService } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { useAuthorizedAction, useSheetRoute } from '#/map/sheets';

export function DamageReportCard({ vehicleId }: { vehicleId?: number }) {
  const { hasSetting } = useSettings();
  const { track } = useAnalytics();
  const run = useAuthorizedAction();
  // The name of the sheet around the card, used for the analytics event alone.
  const source = useSheetRoute()?.name;
  // `currentData` is empty while another vehicle's record loads, whereas `data` would still hold
  // the former one and could pair the new id with the wrong category.
  const { currentData: vehicle } = useSelectedVehicle(vehicleId);
  // Stands below the hooks, so that their order is the same whether or not the card is shown.
  if (!hasSetting(Settings.RENTAL, (setting) => setting.showDamageReport)) return null;

  const report = () => {
    // Tracked outside the callback, so the press counts whatever `run` does with the navigation.
    track(AnalyticsEvent.DamageReportOpened, { vehicleId, source });
    // The report names this card's vehicle even before its record has arrived: without an id it would go to the
    // ridden one.
    run(() =>
      NavigationService.navigate(RootRoute.DamageReport, { vehicleId, categoryId: vehicle?.categoryId }),
    );
  };
  return (
    <ActionRow
      icon="Shield"
      title={strings('VehicleSheets.damageReporting')}
      trailing={
        <Button
          title={strings('VehicleSheets.report')}
          variant="secondary"
          size="xSmall"
          fullWidth={false}
          onPress={report}
          style={{ alignSelf: 'center' }}
        />
      }
    />
  );
}
