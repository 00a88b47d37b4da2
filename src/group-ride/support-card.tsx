import { ActionRow } from '#/components/action-row';
import { Settings, useSettings } from '#/components/settings';
import { Icon } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useSheetRoute } from '#/map/sheets/context';
import { openInAppBrowser } from '#/payment/in-app-browser';

/** Leads to the operator's answers, where the operator has such a page. */
export function SupportCard() {
  const { track } = useAnalytics();
  const faqUrl = useSettings().getSetting(Settings.SUPPORT_METHODS)?.faqUrl;
  const source = useSheetRoute()?.name;
  if (!faqUrl) return null;
  return (
    <ActionRow
      icon="CustomerService2Line"
      title={strings('VehicleSheets.support')}
      trailing={<Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />}
      onPress={() => {
        track(AnalyticsEvent.SupportOpened, { source });
        void openInAppBrowser(faqUrl);
      }}
    />
  );
}
