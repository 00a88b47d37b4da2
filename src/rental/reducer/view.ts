import * as map from '../actions';
import { type Builder, keep, turn } from './cases';

/** Where the map looks, and what stands open on it. */
export function viewCases(builder: Builder) {
  builder
    .addCase(map.setModeApp, (state, { payload }) => {
      state.appMode = payload;
      state.appModeFocusBookingBranchId = null;
    })
    .addCase(map.switchToBookingStation, (state, { payload }) => {
      state.appMode = 'STATION_BASED';
      state.appModeFocusBookingBranchId = payload;
    })
    .addCase(map.setRegionInfo, (state, { payload }) => {
      Object.assign(state.regionInfo, payload);
    })
    .addCase(map.setRegionChanges, keep('isRegionChange'))
    .addCase(map.setLastLoadedCircleArea, keep('lastLoadedCircleArea'))
    .addCase(map.setCustomLocationCoords, keep('customLocationCoords'))
    .addCase(map.checkLocationPermissionMap, keep('isEnabledLocation'))
    .addCase(map.setMapTabVisible, keep('mapTabVisible'))
    .addCase(map.setInfoDialog, (state, { payload }) => {
      if (!payload) return;
      // This action comes with every camera move. Its members are assigned one by one, so that an unchanged legend
      // redraws nothing.
      const { infoDialog } = state;
      infoDialog.isVisible = payload.isVisible;
      infoDialog.type = payload.type;
      infoDialog.discount = payload.discount;
      infoDialog.value = payload.value;
      infoDialog.description = payload.description;
    });
}

export function dialogCases(builder: Builder) {
  builder
    .addCase(map.setCheckingDamageReport, keep('checkingDamageReport'))
    .addCase(map.preRentalDamageReportOpened, (state, { payload }) => {
      state.preRentalDamageReportPending = payload ? { rentalId: payload } : null;
      state.preRentalDamageReportIsOpen = true;
    })
    .addCase(map.preRentalDamageReportMissed, (state, { payload }) => {
      state.preRentalDamageReportPending = { rentalId: payload };
    })
    .addCase(map.preRentalDamageReportNoLongerRequired, turn('preRentalDamageReportPending', null))
    .addCase(map.preRentalDamageReportComplete, (state) => {
      state.preRentalDamageReportPending = null;
      state.preRentalDamageReportIsOpen = false;
    })
    .addCase(map.preRentalDamageReportCancelled, turn('preRentalDamageReportIsOpen', false))
    .addCase(map.openCleanlinessRatingDialog, (state, { payload }) => {
      state.isOpenCleanlinessRatingDialog = Boolean(payload?.rentalId);
      state.cleanlinessRatingRentalId = payload?.rentalId ?? null;
    })
    .addCase(map.openActiveBookingDialog, keep('isOpenActiveBookingDialog'))
    .addCase(map.openSharingModal, keep('isOpenSharingModal'))
    .addCase(map.setDeleteAccountDialog, keep('deleteAccountDialog'))
    .addCase(map.setModeDialogChecked, turn('isModeDialogChecked', true))
    .addCase(map.setBluetoothInProgress, (state, { payload }) => {
      state.bluetooth.inProgress = payload;
    })
    .addCase(map.noteLock, (state, { payload: { key, isOpen } }) => {
      if (state.openLocks.includes(key) === isOpen) return;
      state.openLocks = isOpen ? [...state.openLocks, key] : state.openLocks.filter((one) => one !== key);
    })
    .addCase(map.setBtStore, (state, { payload }) => {
      state.btStore = [payload];
    })
    .addCase(map.clearBtStore, turn('btStore', []));
}
