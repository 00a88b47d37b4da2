import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import type { Branch, GeoMultiPolygon } from '#/foundation/records';
import { dispatch, useAppSelector } from '#/foundation/store';
import { FillLayer, LineLayer, type MapExpression, ShapeSource } from '#/platform/map';
import { setInfoDialog } from '#/rental/actions';
import type { MapLevel } from '../levels';
import { useSelection } from '../view/selection';

/** Areas can be told apart from here on. */
export const AREAS_FROM = 9;
/** Only what lies under the finger itself. */
export const POINT = { width: 1, height: 1 };

const SEEN: MapExpression = ['>', ['get', 'opacity'], 0];

interface Kind {
  /** Of the area in its branch, and of its colour in the operator's settings. */
  name: 'businessArea' | 'mapOverlayWarning' | 'mapOverlayProhibited';
  /** Of a branch's own colour. */
  colorName: 'businessArea' | 'restrictedArea' | 'prohibitedArea';
  level: MapLevel;
}

/** A branch may paint its areas in its own way. */
export function areaFeatures(
  branches: Branch[],
  { name, colorName }: Pick<Kind, 'name' | 'colorName'>,
  usual: { color: string; opacity: number },
) {
  return branches.flatMap((branch): Feature => {
    const area = branch[name] as GeoMultiPolygon | undefined;
    if (!area?.coordinates || branch.types?.[0] === 'STATION_BASED') return [] as never;
    const own = branch.appProperties ?? {};
    return {
      type: 'Feature',
      properties: {
        color: own[`${colorName}Color`] || usual.color,
        opacity: Number(own[`${colorName}Opacity`]) || usual.opacity,
      },
      geometry: { type: 'MultiPolygon', coordinates: area.coordinates },
    };
  });
}

function Polygon({ name, colorName, level }: Kind) {
  const branches = useAppSelector(({ map }) => map.branch);
  const intersecting = useAppSelector(({ map }) => map.intersectableBranches);
  const color = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings)[name]);
  const opacity = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings)[`${name}.opacity`]);
  const { clearSharingVehicle, clearPointOfInterest } = useSelection();

  const features = useMemo(() => {
    const ids = new Set(intersecting.map(({ id }) => id));
    const shown = ids.size ? branches.filter(({ id }) => ids.has(id)) : branches;
    return areaFeatures(shown, { name, colorName }, { color, opacity });
  }, [branches, intersecting, name, colorName, color, opacity]);
  const data = useMemo(() => ({ type: 'FeatureCollection' as const, features }), [features]);

  const explain = () => {
    clearSharingVehicle();
    clearPointOfInterest();
    dispatch(setInfoDialog({ type: name, isVisible: true }));
  };
  if (!features.length) return null;
  return (
    // Where riders may ride is the ground itself: a tap there is one on the map.
    <ShapeSource id={name} data={data} tapBox={POINT} onPress={name === 'businessArea' ? undefined : explain}>
      <FillLayer
        id={`${name} fill`}
        level={level}
        // One that can't be seen would still be painted, over the whole town with each frame.
        filter={SEEN}
        minZoom={AREAS_FROM}
        style={{ fillColor: ['get', 'color'], fillOpacity: ['get', 'opacity'], fillAntialias: false }}
      />
      <LineLayer
        id={`${name} line`}
        level={level}
        minZoom={AREAS_FROM}
        style={{ lineColor: ['get', 'color'], lineWidth: 2 }}
      />
    </ShapeSource>
  );
}

/** Where riders may ride, should be careful with parking, and may not end their ride. */
export const BranchAreas = memo(() => {
  const mode = useAppSelector(({ map }) => map.appMode);
  if (mode !== 'FREE_FLOATING' && mode !== 'CUSTOM_LOCATION') return null;
  return (
    <>
      <Polygon name="businessArea" colorName="businessArea" level="business areas" />
      {mode === 'FREE_FLOATING' && (
        <Polygon name="mapOverlayWarning" colorName="restrictedArea" level="warnings" />
      )}
      <Polygon name="mapOverlayProhibited" colorName="prohibitedArea" level="prohibited areas" />
    </>
  );
});
