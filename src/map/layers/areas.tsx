import type { Feature } from 'geojson';
import { memo, useMemo } from 'react';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import type { Branch, GeoMultiPolygon } from '#/foundation/records';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { deepEqual } from '#/foundation/values';
import { FillLayer, LineLayer, type MapExpression, ShapeSource } from '#/platform/map';
import { setInfoDialog } from '#/rental/actions';
import type { MapLevel } from '../levels';
import { useSelection } from '../view/selection';
import { drawEach } from './draw-each';
import { usePromotions } from './promotions';

/** The zoom from which areas can be told apart. */
const AREAS_FROM = 9;
/** The hit box of a tap: only what lies under the finger itself. */
const POINT = { width: 1, height: 1 };

interface BranchArea {
  /** The area's member in its branch, which is also the name of its colour in the operator's settings. */
  name: 'businessArea' | 'mapOverlayWarning' | 'mapOverlayProhibited';
  /** The member that holds a branch's own colour for the area. */
  colorName: 'businessArea' | 'restrictedArea' | 'prohibitedArea';
}
const business: BranchArea = { name: 'businessArea', colorName: 'businessArea' };
const warning: BranchArea = { name: 'mapOverlayWarning', colorName: 'restrictedArea' };
const prohibited: BranchArea = { name: 'mapOverlayProhibited', colorName: 'prohibitedArea' };

const shownIn: Record<string, BranchArea[]> = {
  FREE_FLOATING: [business, warning, prohibited],
  CUSTOM_LOCATION: [business, prohibited],
};

const levels: [kind: BranchArea['name'] | 'promotion', level: MapLevel][] = [
  ['businessArea', 'business areas'],
  ['promotion', 'promotions'],
  ['mapOverlayWarning', 'warnings'],
  ['mapOverlayProhibited', 'prohibited areas'],
];

/** A branch may paint its areas in its own way. */
function areaFeatures(
  branches: Branch[],
  { name, colorName }: BranchArea,
  usual: { color: string; opacity: number },
) {
  return drawEach(branches, (branch): Feature | [] => {
    const area = branch[name] as GeoMultiPolygon | undefined;
    if (!area?.coordinates || branch.types?.[0] === 'STATION_BASED') return [];
    const own = branch.appProperties ?? {};
    return {
      type: 'Feature',
      properties: {
        kind: name,
        color: own[`${colorName}Color`] || usual.color,
        opacity: Number(own[`${colorName}Opacity`]) || usual.opacity,
      },
      geometry: { type: 'MultiPolygon', coordinates: area.coordinates },
    };
  });
}

/** The branch of the chosen vehicle with those that it meets, else all. */
function selectShownBranches({ map: { branch: branches, intersectableBranches } }: RootState) {
  const ids = new Set(intersectableBranches.map(({ id }) => id));
  return ids.size ? branches.filter(({ id }) => ids.has(id)) : branches;
}

/** Where riders may ride, should be careful with parking, and may not end their ride. */
function useBranchAreas() {
  const mode = useAppSelector(({ map }) => map.appMode);
  const branches = useAppSelector(selectShownBranches, deepEqual);
  const colors = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings));
  return useMemo(
    () =>
      (shownIn[mode] ?? []).flatMap((area) =>
        areaFeatures(branches, area, { color: colors[area.name], opacity: colors[`${area.name}.opacity`] }),
      ),
    [mode, branches, colors],
  );
}

/**
 * What holds for whole areas of the town. They share one source: for each further one, the map would mark out all
 * of its tiles anew with every frame, which takes longer than drawing the areas.
 */
export const Areas = memo(() => {
  const dispatch = useAppDispatch();
  const branchAreas = useBranchAreas();
  const promotions = usePromotions();
  const { onPressMap, clearSharingVehicle, clearPointOfInterest } = useSelection();
  const data = useMemo(
    () => ({ type: 'FeatureCollection' as const, features: [...branchAreas, ...promotions.features] }),
    [branchAreas, promotions.features],
  );

  const explain = (kind: string, id: number) => {
    // Where riders may ride is the ground itself: a tap there is one on the map.
    if (kind === 'businessArea') return onPressMap();
    clearSharingVehicle();
    clearPointOfInterest();
    const about = kind === 'promotion' ? promotions.explain(id) : { type: kind };
    dispatch(setInfoDialog({ isVisible: true, ...about }));
  };
  if (!data.features.length) return null;
  const kinds = new Set(data.features.map(({ properties }) => properties?.kind));
  return (
    <ShapeSource
      id="areas"
      data={data}
      tapBox={POINT}
      onPress={({ feature }) => explain(feature.properties?.kind, feature.properties?.id)}
    >
      {levels.map(([kind, level]) => {
        const isKind: MapExpression = ['==', ['get', 'kind'], kind];
        return (
          kinds.has(kind) && [
            <FillLayer
              key={`${kind} fill`}
              id={`fill layer ${kind}`}
              level={level}
              // An area that can't be seen would still be painted, over the whole town with each frame.
              filter={['all', isKind, ['>', ['get', 'opacity'], 0]]}
              minZoom={AREAS_FROM}
              style={{ fillColor: ['get', 'color'], fillOpacity: ['get', 'opacity'], fillAntialias: false }}
            />,
            <LineLayer
              key={`${kind} line`}
              id={`line layer ${kind}`}
              level={level}
              filter={isKind}
              minZoom={AREAS_FROM}
              style={{ lineColor: ['get', 'color'], lineWidth: 2 }}
            />,
          ]
        );
      })}
    </ShapeSource>
  );
});
