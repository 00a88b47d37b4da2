import {
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { Branch, RentalType } from '#/foundation/records';
import { type BookingRequestDraft, type CategoryOption, isBookingRequestReady, withVehicle } from './draft';
import type { TimeSlot } from './time-slots';

type Draft = BookingRequestDraft;

const begin = (initial?: Partial<Draft>): Draft => ({ startTime: null, endTime: null, ...initial });

/** Each change builds on the latest draft, so that several in one go all count. */
function createSetters(change: (next: (draft: Draft) => Draft) => void) {
  const patch = (fields: Partial<Draft>) => change((draft) => ({ ...draft, ...fields }));
  return {
    setStartBranchId: (branchId: number) => patch({ branchId }),
    /** Another station has other vehicles and other places to return them, so those choices are forgotten. */
    setStartStation: (station: Branch) =>
      change((draft) =>
        station.id === draft.branchId
          ? { ...draft, startStation: station }
          : {
              ...draft,
              branchId: station.id,
              startStation: station,
              endStation: undefined,
              endBranchId: undefined,
              vehicleCategory: undefined,
              pendingVehicleCategoryId: undefined,
            },
      ),
    setEndStation: (station: Branch | null) => patch({ endStation: station, endBranchId: station?.id }),
    setVehicleCategory: (vehicleCategory: CategoryOption) =>
      change((draft) => withVehicle(draft, vehicleCategory)),
    /** Writes anew when the vehicle is free. An answer for one that the rider has turned away from changes nothing. */
    renewTimeSlots: (asked: Draft, renew: (slots: TimeSlot[]) => TimeSlot[]) =>
      change((draft) => {
        const { vehicleCategory, branchId, endBranchId } = draft;
        const isSame = branchId === asked.branchId && endBranchId === asked.endBranchId;
        if (!isSame || !vehicleCategory || vehicleCategory.id !== asked.vehicleCategory?.id) return draft;
        const availableTimeSlots = renew(vehicleCategory.availableTimeSlots);
        return { ...draft, vehicleCategory: { ...vehicleCategory, availableTimeSlots } };
      }),
    clearVehicleCategory: () => patch({ vehicleCategory: undefined }),
    setPendingVehicleCategoryId: (id?: number) => patch({ pendingVehicleCategoryId: id }),
    setBookingType: (rentalType: RentalType) => patch({ rentalType }),
    setBookingReason: (reason: string) => patch({ reason }),
    setGroupCode: (userGroupCode: string | null) => patch({ userGroupCode }),
    setStartTime: (startTime?: Date | null) => patch({ startTime: startTime ?? null }),
    setEndTime: (endTime?: Date | null) => patch({ endTime: endTime ?? null }),
    setAdditions: (additions: Draft['additions']) => patch({ additions }),
    /** Changes any fields. A field that is given as undefined goes away. */
    patch,
  };
}

/** The draft, and what its flow needs beside it. */
export interface BookingRequest extends ReturnType<typeof createSetters> {
  state: Draft;
  /** The draft has everything that a booking must have. */
  isReady: boolean;
  reset(): void;
  /** Whether the sheet with the calendar is open. */
  isDateTimeModalOpen: boolean;
  setIsDateTimeModalOpen(open: boolean): void;
  /** The booking was made or changed: leaving the flow from now on isn't giving up. */
  markFlowCompleted(): void;
  isFlowCompleted(): boolean;
  /**
   * Whether the rider's "Confirm" is under way. Two screens have the button that books: what one of them does, the
   * other must know at once.
   */
  confirmation: { isRunning: boolean };
}

const Context = createContext<BookingRequest | null>(null);

interface Props {
  /** What the draft begins with. Later changes only count for `reset`. */
  initial?: Partial<Draft>;
  autoResetOnUnmount?: boolean;
}

export function BookingRequestProvider({
  initial,
  autoResetOnUnmount = true,
  children,
}: PropsWithChildren<Props>) {
  const [state, setState] = useState(() => begin(initial));
  const [isDateTimeModalOpen, setIsDateTimeModalOpen] = useState(false);
  const isCompleted = useRef(false);
  const [setters] = useState(() => ({
    ...createSetters(setState),
    setIsDateTimeModalOpen,
    markFlowCompleted: () => {
      isCompleted.current = true;
    },
    isFlowCompleted: () => isCompleted.current,
    confirmation: { isRunning: false },
  }));
  const reset = useMemo(() => () => setState(begin(initial)), [initial]);

  const atEnd = useRef(reset);
  useEffect(() => {
    atEnd.current = autoResetOnUnmount ? reset : () => {};
  });
  useEffect(() => () => atEnd.current(), []);

  const request = useMemo(
    () => ({ ...setters, state, isReady: isBookingRequestReady(state), reset, isDateTimeModalOpen }),
    [setters, state, reset, isDateTimeModalOpen],
  );
  return <Context value={request}>{children}</Context>;
}

/** Gives the draft to what is drawn outside the flow's tree, such as in the host of the sheets. @public */
export const BookingRequestPortalProvider = ({
  value,
  children,
}: PropsWithChildren<{ value: BookingRequest }>) => <Context value={value}>{children}</Context>;

export function useBookingRequest(): BookingRequest {
  const request = useContext(Context);
  if (!request) throw new Error('useBookingRequest must be used within a <BookingRequestProvider>.');
  return request;
}
