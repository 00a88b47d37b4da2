import { type RefObject, useMemo, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { getMapPinIcons } from '#/foundation/map-pins';
import type { LngLat, Vehicle, VehicleCategory } from '#/foundation/records';
import {
  Camera,
  type CameraHandle,
  CircleLayer,
  DrawnImage,
  Images,
  type MapExpression,
  MapView,
  ShapeSource,
  SymbolLayer,
  UserLocation,
} from '#/platform/map';
import { VehicleCard } from './vehicle-card';

interface CityMapProps {
  /** Address of the map style. */
  styleUrl: string;
  vehicles: Vehicle[];
  categories: VehicleCategory[];
  center: LngLat;
  dark?: boolean;
  /** Instead of the short look. */
  onVehiclePress?(id: number): void;
  onGroundPress?(): void;
  cameraRef?: RefObject<CameraHandle | null>;
}

const levels = ['clusters', 'vehicles', 'selection'];
/** From here on a vehicle shows what it is; further out it is a dot. */
const PIN_ZOOM = 15;

const charges = [
  { name: 'low', upTo: 20, color: '#D64545' },
  { name: 'middle', upTo: 50, color: '#EFA22F' },
  { name: 'high', upTo: Number.POSITIVE_INFINITY, color: '#2FB573' },
];
const chargeOf = ({ stateOfCharge = 100 }: Vehicle) =>
  charges.find(({ upTo }) => stateOfCharge < upTo) ?? charges[2];

const single: MapExpression = ['!', ['has', 'point_count']];
const pinSize: MapExpression = ['interpolate', ['linear'], ['zoom'], 15, 0.72, 17, 1, 20, 1.25];

/** Vehicles of a category that this rider's list lacks are on the road all the same. */
const UNKNOWN = 'unknown';

const asFeatures = (vehicles: Vehicle[], categories: VehicleCategory[]) => ({
  type: 'FeatureCollection' as const,
  features: vehicles.map((vehicle) => {
    const { name, color } = chargeOf(vehicle);
    const category = categories.find(({ id }) => id === vehicle.categoryId)?.id ?? UNKNOWN;
    return {
      type: 'Feature' as const,
      properties: { id: vehicle.id, color, pin: `${category}-${name}` },
      geometry: vehicle.position,
    };
  }),
});

/** Every vehicle of the town, and a short look at the one that the rider taps. */
export function CityMap({
  styleUrl,
  vehicles,
  categories,
  center,
  dark = false,
  onVehiclePress,
  onGroundPress,
  cameraRef,
}: CityMapProps) {
  const ownCamera = useRef<CameraHandle>(null);
  const camera = cameraRef ?? ownCamera;
  const [selectedId, setSelectedId] = useState<number | null>(null);
  const selected = vehicles.find(({ id }) => id === selectedId);
  const categoryOf = ({ categoryId }: Vehicle) => categories.find(({ id }) => id === categoryId);
  const data = useMemo(() => asFeatures(vehicles, categories), [vehicles, categories]);
  const selectedPin = getMapPinIcons(selected && categoryOf(selected)?.appProperties, 'selected').icon;
  const edge = dark ? '#14202C' : '#FFFFFF';

  return (
    <View style={styles.screen}>
      <MapView
        styleUrl={styleUrl}
        levels={levels}
        onPress={() => {
          setSelectedId(null);
          onGroundPress?.();
        }}
        testID="city-map"
      >
        <Camera ref={camera} center={center} zoom={15.4} minZoom={8} />
        <UserLocation />
        {[...categories, { id: UNKNOWN, appProperties: null }].flatMap(({ id, appProperties }) =>
          charges.map(({ name, color }) => (
            <DrawnImage key={`${id}-${name}`} name={`${id}-${name}`}>
              <Pin icon={getMapPinIcons(appProperties, 'default').icon} charge={color} />
            </DrawnImage>
          )),
        )}
        <ShapeSource
          id="vehicles"
          data={data}
          cluster={{ radius: 48, maxZoom: 12 }}
          tapBox={{ width: 24, height: 24 }}
          onPress={({ feature, coordinates }) => {
            if (feature.properties?.cluster) camera.current?.setCamera({ center: coordinates, zoom: 13.2 });
            else (onVehiclePress ?? setSelectedId)(feature.properties?.id);
          }}
        >
          <CircleLayer
            id="clusters"
            level="clusters"
            filter={['has', 'point_count']}
            style={{
              circleColor: dark ? '#23806C' : '#0E7C66',
              circleRadius: ['interpolate', ['linear'], ['sqrt', ['get', 'point_count']], 1, 12, 25, 30],
              circleStrokeWidth: 2.5,
              circleStrokeColor: edge,
            }}
          />
          <SymbolLayer
            id="cluster-sizes"
            level="clusters"
            filter={['has', 'point_count']}
            style={{
              textField: ['to-string', ['get', 'point_count_abbreviated']],
              textFont: ['Inter Bold', 'Arial'],
              textSize: 13,
              textColor: '#FFFFFF',
              textAllowOverlap: true,
              textIgnorePlacement: true,
            }}
          />
          <CircleLayer
            id="vehicle-dots"
            level="vehicles"
            filter={single}
            maxZoom={PIN_ZOOM}
            style={{
              circleColor: ['get', 'color'],
              circleRadius: ['interpolate', ['linear'], ['zoom'], 9, 2.5, 15, 6],
              circleStrokeWidth: 1.5,
              circleStrokeColor: edge,
            }}
          />
          <SymbolLayer
            id="vehicle-pins"
            level="vehicles"
            filter={single}
            minZoom={PIN_ZOOM}
            style={{
              iconImage: ['get', 'pin'],
              iconSize: pinSize,
              iconAnchor: 'bottom',
              iconAllowOverlap: true,
              iconIgnorePlacement: true,
              symbolZOrder: 'viewport-y',
            }}
          />
        </ShapeSource>
        {selected && (
          <ShapeSource id="selected-vehicle" data={selected.position}>
            <Images images={{ [selectedPin]: selectedPin }} />
            <SymbolLayer
              id="selected-pin"
              level="selection"
              style={{
                iconImage: selectedPin,
                iconSize: ['interpolate', ['linear'], ['zoom'], 12, 0.34, 17, 0.44],
                iconAnchor: 'bottom',
                iconAllowOverlap: true,
                iconIgnorePlacement: true,
              }}
            />
          </ShapeSource>
        )}
      </MapView>
      {selected && (
        <VehicleCard
          vehicle={selected}
          category={categoryOf(selected)}
          charge={chargeOf(selected).color}
          dark={dark}
        />
      )}
    </View>
  );
}

/** The operator's pin with a lamp for the battery. */
function Pin({ icon, charge }: { icon: string; charge: string }) {
  return (
    <View style={styles.pin}>
      {icon ? (
        <Image source={{ uri: icon }} style={styles.pinPicture} resizeMode="contain" />
      ) : (
        <View style={styles.plainPin} />
      )}
      <View style={[styles.lamp, { backgroundColor: charge }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  pin: { width: 42, height: 50 },
  pinPicture: { position: 'absolute', left: 0, bottom: 0, width: 40, height: 50 },
  plainPin: {
    position: 'absolute',
    left: 6,
    bottom: 4,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 3,
    borderColor: '#FFFFFF',
    backgroundColor: '#0E7C66',
  },
  lamp: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 15,
    height: 15,
    borderRadius: 7.5,
    borderWidth: 2,
    borderColor: '#FFFFFF',
  },
});
