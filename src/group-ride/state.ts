import { createAsyncThunk, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import type { Rental } from '#/foundation/records';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    groupRide: GroupRideState;
  }
}

/** The vehicle that joins a group. */
export interface GroupVehicleSeed {
  vehicleId: number;
  code: string;
  categoryId: number;
  branchId?: number;
}
export interface WaitingGroupVehicle extends GroupVehicleSeed {
  number: number;
  /** The vehicle's ride, known once it was started. The vehicle leaves the queue when its ride is listed. */
  rentalId?: number;
}
export interface EndedGroupRental {
  /** The ride as it was last listed. */
  rental: Rental;
  minutes?: number;
  /** The docking station to which the vehicle was to be returned. */
  dock?: string;
}

type GroupActionKind = 'start' | 'park' | 'unlock' | 'end';
/** The last task that was started: on a running ride, or on a vehicle that waits for its start. */
export interface GroupAction {
  kind: GroupActionKind;
  rentalId?: number;
  waitingNumber?: number;
  isTaskRunning: boolean;
}
export type GroupActionRequest = { task: () => Promise<unknown> } & (
  | { kind: 'start'; waitingNumber: number; rentalId?: undefined }
  | { kind: Exclude<GroupActionKind, 'start'>; rentalId: number }
);

/** A rider's group of rented vehicles. Each is a ride like any other; only the app knows of the group. */
export interface GroupRideState {
  /** The rider has accepted the group's rules. */
  isSetUp: boolean;
  waiting: WaitingGroupVehicle[];
  rentalNumbers: Record<number, number>;
  /** The last number that was given to a vehicle. None is given twice while the group lives. */
  lastNumber: number;
  ended: EndedGroupRental[];
  action: (GroupAction & { requestId: string }) | null;
}
export const initialGroupRideState: GroupRideState = {
  isSetUp: false,
  waiting: [],
  rentalNumbers: {},
  lastNumber: 0,
  ended: [],
  action: null,
};

/**
 * Parks, unlocks, ends or starts one vehicle. While anything else is under way the request is dropped. A
 * task that fails ends quietly: it tells the rider itself.
 */
export const runGroupAction = createAsyncThunk<void, GroupActionRequest, { state: RootState }>(
  'groupRide/runAction',
  async ({ task }) => void (await task()),
  { condition: (_, { getState }) => !selectIsGroupBusy(getState()) },
);

function queue(state: GroupRideState, { vehicleId, code, categoryId, branchId }: GroupVehicleSeed) {
  if (state.waiting.some((vehicle) => vehicle.vehicleId === vehicleId)) return;
  state.lastNumber += 1;
  state.waiting.push({ vehicleId, code, categoryId, branchId, number: state.lastNumber });
}

/** Marks a task as ended, unless the group was reset meanwhile and is at another one. */
function endTask({ action }: GroupRideState, { meta }: { meta: { requestId: string } }) {
  if (action?.requestId === meta.requestId) action.isTaskRunning = false;
}

const groupRideSlice = createSlice({
  name: 'groupRide',
  initialState: initialGroupRideState,
  reducers: {
    groupRideStarted(state, { payload }: PayloadAction<{ seed?: GroupVehicleSeed } | undefined>) {
      state.isSetUp = true;
      if (payload?.seed) queue(state, payload.seed);
    },
    vehicleQueued(state, { payload }: PayloadAction<GroupVehicleSeed>) {
      queue(state, payload);
    },
    /** Payload: the vehicle's number in the group. */
    vehicleRemoved(state, { payload }: PayloadAction<number>) {
      state.waiting = state.waiting.filter(({ number, rentalId }) => number !== payload || rentalId);
    },
    vehicleStarted(state, { payload }: PayloadAction<{ number: number; rentalId: number }>) {
      const vehicle = state.waiting.find(({ number }) => number === payload.number);
      if (!vehicle) return;
      vehicle.rentalId = payload.rentalId;
      state.rentalNumbers[payload.rentalId] = vehicle.number;
    },
    /** All running rides, in the order of their start. */
    rentalsListed(state, { payload }: PayloadAction<{ rentalId: number; vehicleId?: number }[]>) {
      for (const { rentalId, vehicleId } of payload) {
        if (state.rentalNumbers[rentalId]) continue;
        const vehicle = state.waiting.find((one) => !one.rentalId && one.vehicleId === vehicleId);
        if (vehicle) vehicle.rentalId = rentalId;
        else state.lastNumber += 1;
        state.rentalNumbers[rentalId] = vehicle?.number ?? state.lastNumber;
      }
      const listed = payload.map(({ rentalId }) => rentalId);
      state.waiting = state.waiting.filter(({ rentalId }) => !rentalId || !listed.includes(rentalId));
    },
    rentalEnded(state, { payload }: PayloadAction<EndedGroupRental>) {
      const { id } = payload.rental;
      state.waiting = state.waiting.filter(({ rentalId }) => rentalId !== id);
      if (!state.ended.some(({ rental }) => rental.id === id)) state.ended.push(payload);
    },
    groupReset: () => initialGroupRideState,
  },
  extraReducers: (builder) =>
    builder
      .addCase(logoutUser, () => initialGroupRideState)
      .addCase(runGroupAction.pending, (state, { meta: { requestId, arg } }) => {
        const subject =
          arg.kind === 'start' ? { waitingNumber: arg.waitingNumber } : { rentalId: arg.rentalId };
        state.action = { kind: arg.kind, ...subject, isTaskRunning: true, requestId };
      })
      .addCase(runGroupAction.fulfilled, endTask)
      .addCase(runGroupAction.rejected, endTask),
});

export const {
  groupRideStarted,
  vehicleQueued,
  vehicleRemoved,
  vehicleStarted,
  rentalsListed,
  rentalEnded,
  groupReset,
} = groupRideSlice.actions;
export const groupRideReducer = groupRideSlice.reducer;

export const selectWaitingGroupVehicles = ({ groupRide }: RootState) => groupRide.waiting;
export const selectGroupRentalNumbers = ({ groupRide }: RootState) => groupRide.rentalNumbers;
export const selectLastGroupNumber = ({ groupRide }: RootState) => groupRide.lastNumber;
export const selectIsGroupSetUp = ({ groupRide }: RootState) => groupRide.isSetUp;
export const selectEndedGroupRentals = ({ groupRide }: RootState) => groupRide.ended;

const isRentalRequestRunning = ({ map }: RootState) =>
  map.rentalOperation.inProgress || map.bluetooth.inProgress || map.endRentalRequirements.inProgress;
const isTaskRunning = ({ groupRide }: RootState) => Boolean(groupRide.action?.isTaskRunning);

/** Whether anything is under way in the group, or a vehicle is held or started anywhere else in the app. */
export const selectIsGroupBusy = (state: RootState) =>
  isTaskRunning(state) || isRentalRequestRunning(state) || state.map.createReservation.inProgress;
/** The action whose row shows progress, until what it has set going is done as well. */
export const selectRunningGroupAction = (state: RootState): GroupAction | null =>
  isTaskRunning(state) || isRentalRequestRunning(state) ? state.groupRide.action : null;

/** The rides that have ended, without those that are listed again: they have not ended after all. */
export const endedNotRunning = (ended: EndedGroupRental[], activeRentals: Rental[]) =>
  ended.filter(({ rental }) => !activeRentals.some(({ id }) => id === rental.id));

/** Whether there is a group. Two rides at once are one, also without anybody having set it up. */
export const isGroupRide = ({ isSetUp, waiting, ended }: GroupRideState, activeRentals: Rental[]) =>
  isSetUp ||
  waiting.length > 0 ||
  activeRentals.length > 1 ||
  (activeRentals.length > 0 && endedNotRunning(ended, activeRentals).length > 0);
