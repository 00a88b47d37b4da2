import { createAction, type UnknownAction } from '@reduxjs/toolkit';

export interface FlowReport {
  flow: 'payment' | 'rental' | 'ble';
  /** Such as "add_card" or "unlock". */
  step: string;
  provider?: string;
}

export interface ErrorRequest {
  error?: unknown;
  /** Creator of the failure action that ends the request. */
  action?: (error: unknown) => UnknownAction;
  /** Whether an exception goes to crash reporting. On unless said. */
  reThrow?: boolean;
  report?: FlowReport;
}

/** The one way in which workflows report a failure. */
export const setError = createAction<ErrorRequest>('[Error] set global error');
