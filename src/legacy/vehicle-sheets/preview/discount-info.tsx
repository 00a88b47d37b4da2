import { TouchableOpacity } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { getColorFromSettings } from '#/foundation/colors';
import { REWARDED } from '#/foundation/constants';
import { useAppSelector } from '#/foundation/store';
import { stringsWithPrices } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { selectSelectedVehicle } from '#/rental/selectors';
import { useVehicleDiscount } from '#/vehicle/rates/vehicle-pricing';
import { InfoCardWithIcon } from './info-card-with-icon';

/** What the rider earns or saves with this vehicle. */
export function DiscountInfo({ openRewardModal }: { openRewardModal(): void }) {
  const { id, benefits, currency } = useAppSelector(selectSelectedVehicle);
  const settings = useAppSelector(({ auth }) => auth.settings);
  const { discountPercentage: discount, discountValue: value } = useVehicleDiscount(id);
  const isRewarded = Boolean(benefits?.includes(REWARDED));
  if (!isRewarded && !discount && !value) return null;

  const { GREEN_200, GREEN_300 } = Colors.colors;
  const colorOf = (key: string, fallback: string) =>
    getColorFromSettings(settings, Colors.colors, 'sharingModal', key, fallback);
  const savings = [
    discount && strings('Map.discountVehiclePercent', { discount }),
    value && stringsWithPrices('Map.discountVehicleValue', currency, { value }),
  ];
  return (
    <TouchableOpacity
      accessibilityRole={isRewarded ? 'button' : undefined}
      disabled={!isRewarded}
      onPress={openRewardModal}
    >
      <InfoCardWithIcon
        iconName="promotion"
        iconSize={26}
        iconColor={colorOf('discountIcon', GREEN_200)}
        iconContainerCustomStyles={{ backgroundColor: colorOf('discountIconBackground', GREEN_300) }}
        title={strings(isRewarded ? 'Map.titleReward' : 'Map.discountVehicle')}
        text={isRewarded ? strings('Map.infoReward') : savings.filter(Boolean).join('\n')}
      />
    </TouchableOpacity>
  );
}
