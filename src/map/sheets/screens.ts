import type { ComponentType } from 'react';
import type { SheetRoute } from './routes';

/** The sheet behind each route name. One without a line tells the rider that it is still to come. */
export const sheets: { [route in SheetRoute]?: ComponentType } = {};
