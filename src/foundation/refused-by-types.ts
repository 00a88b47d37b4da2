import { createAction, type PayloadAction } from '@reduxjs/toolkit';
import { watch } from './workflow';

// Nothing here runs. The compiler reads it, and complains when it no longer refuses a line below a mark.

const open = createAction<{ vehicleId: number }>('open');
const close = createAction('close');
function* open$({ payload }: ReturnType<typeof open>) {
  yield payload.vehicleId;
}
function* describe$({ payload }: PayloadAction<string>) {
  yield payload.length;
}

export function* wrongHandlers() {
  yield* watch('latest', open, open$);
  yield* watch('latest', [open.type, close.type], open$);
  // @ts-expect-error a handler of another payload
  yield* watch('latest', open, describe$);
  // @ts-expect-error a handler that needs a payload
  yield* watch('latest', close, open$);
}
