import { useMemo } from 'react';
import { getImage } from '#/design/images';
import { cameraZoom } from '#/foundation/places/geometry';
import type { GeoPoint } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { CircleLayer, Images, type MapExpression, ShapeSource, SymbolLayer } from '#/platform/map';
import { useMapScreen } from '../screen/access';
import { selectHeldVehicle, selectShowsClusters } from './vehicle-selectors';

const together: MapExpression = ['has', 'point_count'];
const pictures = { branchDefault: getImage('branchDefault') };

/**
 * Marks that each stand for vehicles close together, seen from afar. Where the operator has pictures of the towns,
 * those take their place.
 */
export function SharingPointerCluster() {
  const isShown = useAppSelector(selectShowsClusters);
  return isShown && <Clusters />;
}

function Clusters() {
  const { camera } = useMapScreen();
  const vehicles = useAppSelector(({ map }) => map.getAllVehicles.vehicles);
  const hasPicture = useAppSelector(({ auth }) => auth.settings['map.clusterImage'].isVisible);
  const hasCircle = useAppSelector(({ auth }) => !auth.settings['map.clusterImage'].branchImages);
  const held = useAppSelector(selectHeldVehicle);
  const data = useMemo(() => {
    // The operator no longer lists the one that the rider holds.
    const all = held?.position ? [...vehicles.filter(({ id }) => id !== held.id), held] : vehicles;
    return {
      type: 'FeatureCollection' as const,
      features: all.flatMap(({ position }) =>
        position ? { type: 'Feature' as const, properties: {}, geometry: position } : [],
      ),
    };
  }, [vehicles, held]);
  return (
    <ShapeSource
      id="shapeLocationSource"
      data={data}
      cluster={{ radius: 70, maxZoom: 8 }}
      onPress={({ feature }) => {
        if (feature.properties?.cluster)
          cameraZoom({ geometry: feature.geometry as GeoPoint }, camera.current);
      }}
    >
      {hasPicture && <Images images={pictures} />}
      {hasPicture ? (
        <SymbolLayer
          id="clusteredPoints"
          level="vehicles"
          filter={together}
          style={{
            iconImage: 'branchDefault',
            iconSize: 0.25,
            iconOpacity: 0.6,
            iconAllowOverlap: true,
            iconIgnorePlacement: true,
          }}
        />
      ) : (
        <>
          {hasCircle && (
            <CircleLayer
              id="clusteredPoints"
              level="vehicles"
              filter={together}
              style={{
                circleColor: '#469ce4',
                circleRadius: 20,
                circleOpacity: 0.84,
                circleStrokeWidth: 2,
                circleStrokeColor: 'white',
                circlePitchAlignment: 'map',
              }}
            />
          )}
          <SymbolLayer
            id="pointCount"
            level="vehicles"
            filter={together}
            style={{
              textField: ['to-string', ['get', 'point_count']],
              textSize: 12,
              textColor: '#fff',
              textPitchAlignment: 'map',
            }}
          />
        </>
      )}
    </ShapeSource>
  );
}
