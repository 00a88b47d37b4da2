import type { ReactElement, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface Photo {
  uri: string;
  width?: number;
  height?: number;
  type?: string;
}
export interface CameraHandle {
  takePhoto(): Promise<Photo>;
}
export interface CameraProps {
  ref?: Ref<CameraHandle>;
  /** The back camera unless said. */
  facing?: 'back' | 'front';
  /** Steady light, which helps to read a code in the dark. */
  torch?: boolean;
  /** Light for the photo. */
  flash?: 'off' | 'on' | 'auto';
  /** Called with the text of each QR code seen, again and again; without it the camera doesn't look for any. */
  onCode?: (text: string) => void;
  onReady?: () => void;
  onError?: () => void;
  style?: StyleProp<ViewStyle>;
}
/** Ask for the permission "camera" before showing it. */
export type Camera = (props: CameraProps) => ReactElement | null;

/** Lets the rider choose a photo; null when they chose none. */
export type PickImage = () => Promise<Photo | null>;
/**
 * Turns a picture into a JPEG that fits into the limits; a smaller one keeps its size. `quality` from 0 to 1.
 */
export type CompressImage = (
  uri: string,
  limits: { maxWidth: number; maxHeight: number; quality: number },
) => Promise<Photo>;
