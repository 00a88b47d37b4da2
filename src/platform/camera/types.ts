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
  torch?: boolean;
  /** Called for each code seen; without it the camera doesn't look for codes. */
  onCode?: (text: string) => void;
  onReady?: () => void;
  onError?: () => void;
  style?: StyleProp<ViewStyle>;
}
export type Camera = (props: CameraProps) => ReactElement | null;

/** Null when the rider chose none. */
export type PickImage = () => Promise<Photo | null>;
export type CompressImage = (
  uri: string,
  limits: { maxWidth: number; maxHeight: number; quality: number },
) => Promise<Photo>;
