import { createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { now } from '#/foundation/dates/clock';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import type { RootState } from '#/foundation/store';
import { beginPurchase, endPurchase, leaveOpen, leftBank, type OpenPurchase, payOnPage } from '../actions';

declare module '#/foundation/store' {
  interface RootState {
    openPurchases: OpenPurchases;
  }
}

/** The open purchases by the code of what is bought: the rider never has two of the same. */
type OpenPurchases = Record<string, OpenPurchase>;

const initial: OpenPurchases = {};

/**
 * The one place that knows which payments are under way. It is stored, for phones end the app while the rider is
 * at the bank.
 */
export const openPurchasesReducer = createReducer(initial, (builder) => {
  builder
    .addCase(stateRestored, (_, { payload }) => readStored(payload?.openPurchases))
    .addCase(beginPurchase, (state, { payload }) => {
      state[payload.packageCode] = payload;
    })
    .addCase(payOnPage, (state, { payload: { packageCode, page } }) => {
      const purchase = state[packageCode];
      if (purchase) Object.assign(purchase, { page, isSending: false, isTold: false, isApproved: false });
    })
    .addCase(leaveOpen, (state, { payload }) => {
      const purchase = state[payload];
      if (purchase) Object.assign(purchase, { isSending: false, isTold: true });
    })
    .addCase(endPurchase, (state, { payload }) => {
      delete state[payload];
    })
    .addCase(leftBank, (state, { payload }) => {
      for (const purchase of Object.values(state)) {
        if (!purchase.page) continue;
        if (payload === 'over') delete state[purchase.packageCode];
        if (payload === 'approved') purchase.isApproved = true;
      }
    })
    .addCase(logoutUser, () => initial);
});

/** Milliseconds. */
const DAY = 24 * 60 * 60_000;

/**
 * Whether a purchase is still remembered. Some banks confirm late, and until then the same must not be sold again.
 */
const isRemembered = ({ until }: OpenPurchase) => until + DAY > now();

function readStored(stored: unknown): OpenPurchases {
  if (typeof stored !== 'object' || !stored) return initial;
  const known = Object.values(stored as OpenPurchases).filter((one) => one?.packageCode && isRemembered(one));
  return Object.fromEntries(known.map(({ isSending: _, ...one }) => [one.packageCode, one]));
}

export const selectOpenPurchase = ({ openPurchases }: RootState, packageCode: string) => {
  const purchase = openPurchases[packageCode];
  return purchase && isRemembered(purchase) ? purchase : undefined;
};

/** The purchase, unless the rider is paying for it anew. */
export const selectLeftPurchase = (state: RootState, packageCode: string) => {
  const purchase = selectOpenPurchase(state, packageCode);
  return purchase?.isSending ? undefined : purchase;
};

export const selectOpenPurchases = ({ openPurchases }: RootState) =>
  Object.values(openPurchases).filter(isRemembered);
