import { selectClosestBranch, selectMapColorsSettings } from '#/backend/auth/selectors';
import { useAppSelector } from '#/foundation/store';
import { textOr } from '#/foundation/texts/text';
import { MapOverlayLegend } from '../overlay-legend';

/** The percentage without the digits that floating-point numbers add: 0.07 is exactly 7. */
const toPercent = (fraction = 0) => Math.round(fraction * 10_000) / 100;

/** An area's description is the operator's own text, or the name of one of the app's. */
const translated = (description: string) => textOr(`MapOverlay.${description}`, description);

/** Tells what the area is that the rider has tapped. */
export function AreaLegend() {
  const { isVisible, type, discount, value, description } = useAppSelector(({ map }) => map.infoDialog);
  const colors = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings)) as unknown as Record<
    string,
    string | number | undefined
  >;
  const currency = useAppSelector((state) => selectClosestBranch(state)?.currency);
  if (!isVisible) return null;
  return (
    <MapOverlayLegend
      type={type}
      discount={toPercent(discount)}
      value={value}
      description={description && translated(description)}
      currency={currency}
      titleColor={String(colors[type] ?? '')}
      opacity={Number(colors[`${type}.opacity`]) || undefined}
    />
  );
}
