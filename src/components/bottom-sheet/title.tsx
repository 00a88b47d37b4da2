import { type ComponentProps, useContext, useEffect, useRef } from 'react';
import type { Text as NativeText } from 'react-native';
import { Text } from '#/design';
import { goInto } from '#/platform/accessibility';
import { Edges } from './edges';

/** The heading by which a sheet is known. Screen readers hear it when it appears and when it changes. */
export function BottomSheetTitle(props: Omit<ComponentProps<typeof Text>, 'ref' | 'accessibilityRole'>) {
  const title = useRef<NativeText>(null);
  const { place } = useContext(Edges);
  useEffect(() => {
    if (place && props.children) goInto({ place, title });
  }, [place, props.children]);
  return <Text {...props} ref={title} accessibilityRole="header" />;
}
