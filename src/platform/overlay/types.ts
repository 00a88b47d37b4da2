import type { ComponentType, PropsWithChildren } from 'react';

/** Draws its content above everything else of the app, dialogs of the system's own kind included. */
export type Overlay = ComponentType<PropsWithChildren>;
