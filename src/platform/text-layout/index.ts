import type { ObserveTextLayout } from './types';

export type * from './types';

export const observeTextLayout: ObserveTextLayout = (report) => ({
  onLayout: ({ nativeEvent }) => report({ height: nativeEvent.layout.height }),
  onTextLayout: ({ nativeEvent }) => report({ lines: nativeEvent.lines }),
});
