import { createContext, type PropsWithChildren, useContext, useMemo, useState } from 'react';
import type { GeoPoint, RentalType } from '#/foundation/records';

/** What the rider asks the operator for. Times are UTC texts with milliseconds. */
export interface BookingRequestDraft {
  branchId?: number;
  endBranchId?: number;
  startTime?: string;
  endTime?: string;
  rentalType?: RentalType;
  /** The code of the company that pays. */
  userGroupCode?: string;
  reason?: string;
  vehicleCategoryId?: number;
}

export interface StationSummary {
  id: number;
  name?: string;
  /** Street and number. */
  address?: string;
  position?: GeoPoint | null;
  timeZoneId?: string;
}

/** What the summary shows beside the draft, and what is never sent. */
interface Extras {
  startStation?: StationSummary;
  endStation?: StationSummary;
  vehicleCategory?: { name: string; imageUrl?: string };
}

const REQUIRED = [
  'branchId',
  'vehicleCategoryId',
  'endBranchId',
  'rentalType',
  'startTime',
  'endTime',
] as const;

/** A record that grows field by field. Each write builds on the latest one, so that several in one go all count. */
function useRecord<Fields extends object>() {
  const [record, setRecord] = useState<Partial<Fields>>({});
  const [writes] = useState(() => ({
    patch: (fields: Partial<Fields>) => setRecord((latest) => ({ ...latest, ...fields })),
    reset: () => setRecord({}),
  }));
  return [record, writes] as const;
}

const toRequest = (draft: BookingRequestDraft) => ({
  requestBooking: true,
  branchId: draft.branchId ?? 0,
  vehicleCategoryId: draft.vehicleCategoryId ?? 0,
  endBranchId: draft.endBranchId ?? 0,
  reason: draft.reason ?? '',
  rentalType: draft.rentalType ?? ('PERSONAL' as const),
  userGroupCode: draft.userGroupCode ?? null,
  startTime: draft.startTime ?? '',
  endTime: draft.endTime ?? '',
  bookingRequest: true,
});
export type BookingRequestPayload = ReturnType<typeof toRequest>;

function useDraft() {
  const [draft, { patch, reset }] = useRecord<BookingRequestDraft>();
  const [extras, { patch: patchExtras, reset: resetExtras }] = useRecord<Extras>();
  const [setters] = useState(() => ({
    setStartBranchId: (branchId: number) => patch({ branchId }),
    setEndBranchId: (endBranchId: number) => patch({ endBranchId }),
    setVehicleCategoryId: (vehicleCategoryId: number) => patch({ vehicleCategoryId }),
    setBookingType: (rentalType: RentalType) => patch({ rentalType }),
    setBookingReason: (reason: string) => patch({ reason }),
    setGroupCode: (userGroupCode?: string) => patch({ userGroupCode }),
    setStartTime: (time: Date) => patch({ startTime: time.toISOString() }),
    setEndTime: (time: Date) => patch({ endTime: time.toISOString() }),
    ...{ patch, reset, patchExtras, resetExtras },
  }));
  return useMemo(() => {
    const missingKeys = REQUIRED.filter((key) => !draft[key]);
    return {
      ...setters,
      ...{ draft, extras, missingKeys, isReady: missingKeys.length === 0 },
      buildPayload: () => toRequest(draft),
    };
  }, [draft, extras, setters]);
}

const Context = createContext<ReturnType<typeof useDraft> | null>(null);

/** The draft lives as long as its flow is open. */
export const BookingRequestProvider = ({ children }: PropsWithChildren) => (
  <Context value={useDraft()}>{children}</Context>
);

export function useBookingRequest() {
  const request = useContext(Context);
  if (!request) throw new Error('useBookingRequest must be used within a <BookingRequestProvider>.');
  return request;
}
