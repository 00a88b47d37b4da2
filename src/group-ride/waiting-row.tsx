/*
 * Draws one waiting vehicle as a card with its summary, an optional price and the buttons to start
 * or manage it. The row's data comes from its parent, while the price, the lock and the start
 * action come from hooks. A tap on the price opens its details and a tap on the button starts the
 * vehicle by its number in the group.
 */
import { PricingSmallParsedText } from '#/components/pricing';
import { Button, Icon, PressableWithScale, StyleSheet } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useRentalTutorials } from '#/rental-start/tutorials';
import { useGroupActionLock } from './action-lock';
import type { WaitingRow } from './rows';
import { useStartGroupVehicle } from './start-vehicle';
import { GroupRideTestID } from './test-ids';
import { GroupVehicleButtons, GroupVehicleCard, GroupVehicleSummary } from './vehicle-card';
import { GroupVehicleMenu } from './vehicle-menu';
import { useWaitingVehiclePrice } from './waiting-price';

const smallPrint = { variant: 'label.xSmall', color: 'text.soft' } as const;

/** The row of a vehicle that waits: it costs nothing until the rider starts it. */
export function WaitingVehicleRow({ row: { number, vehicle, isBusy } }: { row: WaitingRow }) {
  const { vehicleId, code, categoryId } = vehicle;
  // Two flags steer the start button. The row's own isBusy shows it as loading, while lock.isBusy
  // disables it, so a row can be blocked without looking as if it were working itself.
  const lock = useGroupActionLock();
  // Undefined while prices are hidden, still loading or without a default option. The summary then
  // gets no price button at all, and the vehicle can be started all the same.
  const price = useWaitingVehiclePrice(vehicleId);
  const { start } = useStartGroupVehicle(useRentalTutorials());
  return (
    <GroupVehicleCard number={number}>
      <GroupVehicleSummary categoryId={categoryId} number={number} code={code}>
        {price && (
          <PressableWithScale
            accessibilityRole="button"
            activeScale={0.97}
            hitSlop={12}
            onPress={price.openDetails}
            style={styles.price}
            testID={`${GroupRideTestID.priceButton}-${number}`}
          >
            <PricingSmallParsedText
              variant="label.small"
              color="text.sub"
              numberOfLines={1}
              parseSm={smallPrint}
              style={styles.text}
            >
              {price.priceText}
            </PricingSmallParsedText>
            <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="3" color="text.sub" />
          </PressableWithScale>
        )}
      </GroupVehicleSummary>
      <GroupVehicleButtons>
        <Button
          title={strings('GroupRide.start')}
          variant="outline"
          size="xSmall"
          fullWidth={false}
          isLoading={isBusy}
          disabled={lock.isBusy}
          accessibilityLabel={strings('GroupRide.startVehicle', { code })}
          onPress={() => start(number)}
          testID={`${GroupRideTestID.startButton}-${number}`}
        />
        <GroupVehicleMenu number={number} code={code} />
      </GroupVehicleButtons>
    </GroupVehicleCard>
  );
}

/**
 * The price text may shrink, so a long price is cut to its one line instead of pushing the caret
 * out of the row.
 */
const styles = StyleSheet.create({
  price: { flexDirection: 'row', alignItems: 'center' },
  text: { flexShrink: 1 },
});
