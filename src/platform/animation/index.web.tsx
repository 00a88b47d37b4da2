import { lazy, Suspense } from 'react';
import { View } from 'react-native';
import { hasPage } from '../browser/page';
import type { AnimationView as AnimationViewComponent } from './types';

export type * from './types';

/** Loaded with the first animation. */
const Player = lazy(() => import('./player'));

export const AnimationView: AnimationViewComponent = ({ source, loop = false, style }) => (
  <View style={style} aria-hidden>
    {hasPage && (
      <Suspense fallback={null}>
        <Player data={source} loop={loop} />
      </Suspense>
    )}
  </View>
);
