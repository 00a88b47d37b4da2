/*
 * Explains in two lines what the rider earns, with a button that goes back. The figures come from
 * the route params, and a general text stands in for one that is missing.
 */
import { BottomSheetTitle } from '#/components/bottom-sheet';
import { Button, Icon, Text } from '#/design';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { useSheetNavigation, useSheetRouteParams } from '#/map/sheets';
import { TaskSheet } from './task-sheet';

/** What a rider earns at a reward station, or with a discounted vehicle. */
export function RewardInfoBottomSheet() {
  const { goBack } = useSheetNavigation();
  const { rentalRebate, numberOfRentals } = useSheetRouteParams('RewardInfo');
  // Each line is chosen on its own: a rebate without a number of rentals gives the rebate's text
  // followed by the general one about earning. The lines also serve as React keys below, so they
  // have to differ from each other.
  const lines = [
    rentalRebate
      ? stringsWithPrices('Membership.rentalRebate', undefined, { rentalRebate: Number(rentalRebate) })
      : strings('Map.descriptionRewardStation'),
    numberOfRentals
      ? strings('Membership.benefitsOfStation', { numberOfRentals })
      : strings('Map.descriptionEarnReward'),
  ];
  return (
    <TaskSheet minHeight={200}>
      <Icon name="Promotion" size={48} color="brand.base" style={{ alignSelf: 'center' }} />
      <BottomSheetTitle variant="subheading.medium" color="brand.base" textAlign="center">
        {strings('Map.earnReward')}
      </BottomSheetTitle>
      {lines.map((line) => (
        <Text key={line} variant="paragraph.small" color="neutral.400" textAlign="center">
          {line}
        </Text>
      ))}
      <Button title={strings('Map.ok')} onPress={goBack} />
    </TaskSheet>
  );
}
