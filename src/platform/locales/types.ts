import type { ComponentType, PropsWithChildren } from 'react';
import type { TextStyle, ViewProps } from 'react-native';

export interface DeviceLocale {
  /** "de" */
  languageCode: string;
  /** "AT"; empty when the device names none. */
  countryCode: string;
  /** "de-AT" */
  languageTag: string;
}

/** The device's languages in the rider's order of preference; never empty on a real device. */
export type DeviceLocales = () => DeviceLocale[];
export type IsRightToLeft = () => boolean;
/**
 * Sets the direction of the layout. It takes effect with the next start of the app and stays until it is set
 * otherwise. False when it won't: some browsers keep nothing.
 */
export type ForceRightToLeft = (rightToLeft: boolean) => boolean;
/** Stands around the whole app, so that all of it runs in the direction of the rider's language. */
export type LayoutDirection = ComponentType<PropsWithChildren>;
/** The side on which lines begin, whatever language they are in: a name in Latin letters stands below Arabic ones. */
export type LineStart = TextStyle['textAlign'];
/** The offset for scrolling a sideways view to `left` points from the left end of its content; `most` is the end. */
export type ScrollOffset = (left: number, most: number) => number;
/** A view whose content runs from left to right in every layout, such as a row of photos. */
export type LeftToRight = ComponentType<ViewProps>;
