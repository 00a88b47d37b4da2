export interface DevicePosition {
  latitude: number;
  longitude: number;
  accuracy?: number | null;
  heading?: number | null;
  timestamp: number;
}

export interface PositionOptions {
  enableHighAccuracy: boolean;
  /** Milliseconds until the request fails. */
  timeout: number;
  /** Age in milliseconds up to which a known position will do. */
  maximumAge: number;
}

export type GetCurrentPosition = (options: PositionOptions) => Promise<DevicePosition>;
export type WatchPosition = (report: (position: DevicePosition) => void) => () => void;
