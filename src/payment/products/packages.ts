import { createAction, createReducer, isAnyOf } from '@reduxjs/toolkit';
import type { PaymentAnswer } from '#/backend/endpoints';
import { logoutUser } from '#/foundation/actions/auth';
import type { ProductPackage, Voucher } from '#/foundation/records';
import { failureAction, idle, type RequestState, trackRequest } from '#/foundation/state/slice';
import type { RootState } from '#/foundation/store';

declare module '#/foundation/store' {
  interface RootState {
    packages: PackagesState;
  }
}

export interface Purchase {
  packageCode: string;
  /** The branch that sells. The rider's own branch takes its place when it is known. */
  branchId?: number;
  /** The package is a ride pass. */
  timePass?: boolean;
  /** Apple Pay's payment, as JSON text. */
  token?: string;
  paymentType?: string;
  additionalInformation?: Record<string, unknown>;
}
interface PurchaseRequest {
  packageToBuy: Purchase;
  /** The rider stays with the wallet and isn't led on with the onboarding. */
  skipRedirection?: boolean;
  onSuccessCallback?: () => void;
}

/** What the operator sells as a ride pass, and how it stands with the rider who holds it. */
export type RidePass = ProductPackage &
  Pick<Voucher, 'validUntil' | 'status' | 'remainingNumberOfRentals'> & { isActive: boolean };

export const getPackages = createAction<{ forceReload?: boolean } | undefined>('[PACKAGES] get all packages');
export const getPackagesSuccess = createAction<ProductPackage[]>('[PACKAGES] get all packages success');
export const getPackagesFail = failureAction('[PACKAGES] get all packages fail');
export const buyPackage = createAction<PurchaseRequest>('[PACKAGES] buy package');
export const buyPackageSuccess = createAction<PaymentAnswer>('[PACKAGES] buy package success');
export const buyPackageFail = failureAction('[PACKAGES] buy package fail');
/** The rider pays on a page of the bank or the provider. */
export const buyPackageRedirect = createAction('[PACKAGES] buy package redirect');
export const getRidePasses = createAction('[PACKAGES] get all ride passes');
export const getRidePassesSuccess = createAction<RidePass[]>('[PACKAGES] get all ride passes success');
export const getRidePassesFail = failureAction('[PACKAGES] get all ride passes fail');

interface PackagesState {
  /** `packagesFetched`: there was an answer, be it a failure. */
  getPackages: RequestState<'packages', ProductPackage[]> & { packagesFetched: boolean };
  buyPackage: RequestState<'package', PaymentAnswer>;
  getRidePasses: RequestState<'ridePasses', RidePass[]>;
}
const initial: PackagesState = {
  getPackages: { ...idle('packages', []), packagesFetched: false },
  buyPackage: idle('package', {}),
  getRidePasses: idle('ridePasses', []),
};

export const packagesReducer = createReducer(initial, (builder) => {
  trackRequest(
    builder,
    [getPackages, getPackagesSuccess, getPackagesFail],
    (state) => state.getPackages,
    'packages',
  );
  trackRequest(
    builder,
    [buyPackage, buyPackageSuccess, buyPackageFail],
    (state) => state.buyPackage,
    'package',
  );
  trackRequest(
    builder,
    [getRidePasses, getRidePassesSuccess, getRidePassesFail],
    (state) => state.getRidePasses,
    'ridePasses',
  );
  builder
    .addCase(buyPackageRedirect, (state) => {
      state.buyPackage.inProgress = false;
    })
    .addCase(logoutUser, () => initial)
    .addMatcher(isAnyOf(getPackagesSuccess, getPackagesFail), (state) => {
      state.getPackages.packagesFetched = true;
    });
});

export const selectPackages = ({ packages }: RootState) => packages.getPackages.packages;
export const selectPackagesInProgress = ({ packages }: RootState) => packages.getPackages.inProgress;
export const selectRidePasses = ({ packages }: RootState) => packages.getRidePasses.ridePasses;
export const selectIsBuying = ({ packages }: RootState) => packages.buyPackage.inProgress;
