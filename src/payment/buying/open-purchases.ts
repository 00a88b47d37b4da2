import { createReducer } from '@reduxjs/toolkit';
import { logoutUser } from '#/foundation/actions/auth';
import { now } from '#/foundation/dates/clock';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import type { RootState } from '#/foundation/store';
import { beginPurchase, endPurchase, leaveOpen, leftBank, payOnPage } from '../actions';

declare module '#/foundation/store' {
  interface RootState {
    openPurchases: OpenPurchases;
  }
}

/**
 * Where a page opens: inside the app, in a browser over it that the app waits for, or in the phone's own browser.
 */
type Place = 'app' | 'sheet' | 'browser';

export interface PaymentPage {
  address: string;
  place: Place;
}

/** Something that the rider has set out to buy. Nobody has said yet how it ended. */
export interface OpenPurchase {
  packageCode: string;
  /** How the rider wants to pay, such as "card". */
  way: string;
  /** The key that all calls for this purchase carry, so that the operator charges only once. */
  key: string;
  /** How many of the same the rider held before; unknown while the operator couldn't say. */
  held?: number;
  /**
   * When the operator's time for the payment ends. Pages of banks are dead from then on, but some confirm even
   * later.
   */
  until: number;
  /** The page on which the rider pays, if there is one. */
  page?: PaymentPage;
  /** The rider has been told that the purchase is open. */
  isTold?: boolean;
  /** The rider has said yes to the bank, which hasn't confirmed yet. */
  isApproved?: boolean;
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
      if (purchase) Object.assign(purchase, { page, isTold: false, isApproved: false });
    })
    .addCase(leaveOpen, (state, { payload }) => {
      const purchase = state[payload];
      if (purchase) purchase.isTold = true;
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
  return Object.fromEntries(known.map((one) => [one.packageCode, one]));
}

export const selectOpenPurchase = ({ openPurchases }: RootState, packageCode: string) => {
  const purchase = openPurchases[packageCode];
  return purchase && isRemembered(purchase) ? purchase : undefined;
};

export const selectOpenPurchases = ({ openPurchases }: RootState) =>
  Object.values(openPurchases).filter(isRemembered);
