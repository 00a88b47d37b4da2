import type { GeoJSON } from 'geojson';
import { createContext } from 'react';
import type { FeatureTap } from '../types';

/** A source that wants taps. */
export interface TapTarget {
  layers: ReadonlySet<string>;
  box: { width: number; height: number };
  data(): GeoJSON | string;
  press(tap: FeatureTap): void;
}

/** The tap targets of one map, by their source's id. */
export const TapTargets = createContext<Map<string, TapTarget>>(new Map());
