import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { Vehicle } from '#/foundation/records';

export type ScanInput = 'camera' | 'manual';

export const trackScanBy =
  (input: ScanInput) =>
  (
    outcome: 'success' | 'failure',
    purpose: 'find_vehicle' | 'booking_pickup' | 'start_rental',
    { vehicle, reason }: { vehicle?: Partial<Vehicle>; reason?: string } = {},
  ) =>
    analytics.track(AnalyticsEvent.QrCodeScanned, {
      outcome,
      purpose,
      input,
      ...(vehicle && { vehicleId: vehicle.id, categoryId: vehicle.categoryId }),
      ...(reason && { reason }),
    });
export type TrackScan = ReturnType<typeof trackScanBy>;
