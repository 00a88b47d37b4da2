import { memo } from 'react';
import { getIconSize } from '#/foundation/places/map-pins';
import type { GeoPoint } from '#/foundation/records';
import { Images, ShapeSource, SymbolLayer } from '#/platform/map';

interface VehiclePinProps {
  id: string;
  layerId: string;
  position: GeoPoint;
  icon: string;
  /** The size that the category asks for its picture. */
  size: number;
  minZoom?: number;
  onPress?(): void;
}

/** One vehicle that matters to the rider, above all others. */
export const VehiclePin = memo(({ id, layerId, position, icon, size, minZoom, onPress }: VehiclePinProps) => (
  <ShapeSource id={id} data={position} onPress={onPress}>
    {icon ? <Images images={{ [icon]: icon }} /> : null}
    {icon ? (
      <SymbolLayer
        id={layerId}
        level="selection"
        minZoom={minZoom}
        style={{
          iconImage: icon,
          iconSize: [...getIconSize(0.2 * size, 0.5 * size)],
          iconAnchor: 'bottom',
          iconAllowOverlap: true,
          iconIgnorePlacement: true,
        }}
      />
    ) : null}
  </ShapeSource>
));
