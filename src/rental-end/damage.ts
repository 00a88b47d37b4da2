import { createAction, createReducer } from '@reduxjs/toolkit';
import type { StoredFile } from '#/backend/files';
import { logoutUser } from '#/foundation/actions/auth';
import type { Damage, GeoPoint } from '#/foundation/records';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';

declare module '#/foundation/store' {
  interface RootState {
    damage: DamageState;
  }
}

export interface DamagePhoto {
  photoName: string;
  type: string;
  uri: string;
}
export interface DamageReport {
  vehicleId: number;
  /** Code of the damaged part. */
  part: string;
  currentRentalId?: number | '';
  description?: string;
  branchId?: number;
  vehiclePosition?: GeoPoint;
  files?: { id: StoredFile['id'] }[];
  /** Where the photos lie on this phone. */
  savedImages?: string[];
}

export const takePhotoDamage = createAction<DamagePhoto>('[DAMAGE] takePhotoDamage');
export const takePhotoDamageSuccess = createAction<StoredFile | StoredFile[]>(
  '[DAMAGE] takePhotoDamage success',
);
export const takePhotoDamageFail = failureAction('[DAMAGE] takePhotoDamage fail');
export const setImagesUri = createAction<string>('[DAMAGE] set images uri');
export const reportDamage = createAction<DamageReport>('[DAMAGE] report damage');
export const reportDamageSuccess = createAction<Partial<Damage>>('[DAMAGE] report damage success');
export const reportDamageFail = failureAction('[DAMAGE] report damage fail');
export const setPart = createAction<string>('[DAMAGE] set part');
export const resetImagesAndFiles = createAction('[DAMAGE] reset images and files');
export const getDamages = createAction<{ vehicleId: number }>('[DAMAGE] get damages');
export const getDamagesSuccess = createAction<Damage[]>('[DAMAGE] get damages success');
export const getDamagesFail = failureAction('[DAMAGE] get damages fail');
export const clearDamages = createAction('[DAMAGE] clear damages');
export const addSavedPart = createAction<DamageReport>('[DAMAGE] add saved part');
/** @public */
export const removeSavedPart = createAction<{ vehicleId: number; part: string }>(
  '[DAMAGE] remove saved part',
);
/** @public */
export const clearSavedParts = createAction('[DAMAGE] clear saved parts');

interface DamageState {
  /** The uploaded photos of the report that is being written. */
  takePhotoDamage: RequestState<'file', StoredFile[]>;
  reportDamage: RequestState<'damage', Partial<Damage>>;
  getDamages: RequestState<'damages', Damage[]>;
  /** Code of the part chosen on the vehicle's picture. */
  part: string;
  imagesUri: string[];
  /** What was reported since the app started: vehicle, part, reports. */
  savedParts: Record<number, Record<string, DamageReport[] | null>>;
}
const initial: DamageState = {
  takePhotoDamage: idle('file', []),
  reportDamage: idle('damage', {}),
  getDamages: idle('damages', []),
  part: '',
  imagesUri: [],
  savedParts: {},
};

export const damageReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [takePhotoDamage, takePhotoDamageSuccess, takePhotoDamageFail],
    (state) => state.takePhotoDamage,
    (state, payload: StoredFile | StoredFile[]) => {
      state.takePhotoDamage.file = state.takePhotoDamage.file.concat(payload);
    },
  );
  trackRequest(
    builder,
    [reportDamage, reportDamageSuccess, reportDamageFail],
    (state) => state.reportDamage,
    'damage',
  );
  trackRequest(
    builder,
    [getDamages, getDamagesSuccess, getDamagesFail],
    (state) => state.getDamages,
    'damages',
  );
  builder
    .addCase(setPart, (state, { payload }) => {
      state.part = payload;
    })
    .addCase(setImagesUri, (state, { payload }) => {
      state.imagesUri.push(payload);
    })
    .addCase(resetImagesAndFiles, (state) => {
      state.takePhotoDamage = idle('file', []);
      state.imagesUri = [];
    })
    .addCase(clearDamages, (state) => {
      state.getDamages = idle('damages', []);
    })
    .addCase(addSavedPart, (state, { payload }) => {
      const { vehicleId, part } = payload;
      state.savedParts[vehicleId] ??= {};
      const ofVehicle = state.savedParts[vehicleId];
      ofVehicle[part] = [...(ofVehicle[part] ?? []), payload];
    })
    .addCase(removeSavedPart, (state, { payload: { vehicleId, part } }) => {
      state.savedParts[vehicleId] ??= {};
      state.savedParts[vehicleId][part] = null;
    })
    .addCase(clearSavedParts, (state) => {
      state.savedParts = {};
    })
    .addCase(logoutUser, () => initial)
    // A photo that hasn't arrived isn't shown as if it had.
    .addMatcher(takePhotoDamageFail.match, (state) => {
      state.imagesUri = state.imagesUri.slice(0, state.takePhotoDamage.file.length);
    });
});
