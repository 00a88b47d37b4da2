import { type ActionReducerMapBuilder, createAction, type PayloadAction } from '@reduxjs/toolkit';
import { type AppNavigation, NavigationService } from '../navigation';
import { failureAction, type RequestState, trackRequest } from '../state/slice';
import { strings } from '../texts/translations';
import { watch } from './index';

// Mistakes that the compiler must refuse. Nothing here runs: `tsc` reads it, and complains when it no longer
// refuses a line below a mark.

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

const answered = createAction<{ name: string }[]>('answered');
const failed = failureAction('failed');
interface Requests {
  vehicles: RequestState<'vehicles', { name: string }[]>;
  radar: RequestState<'radar', { radius: number }[]>;
}
export function wrongPlaces(builder: ActionReducerMapBuilder<Requests>) {
  trackRequest(builder, [open, answered, failed], (state) => state.vehicles, 'vehicles');
  // @ts-expect-error vehicles in the radar's place
  trackRequest(builder, [open, answered, failed], (state) => state.radar, 'radar');
  // @ts-expect-error success and failure changed about
  trackRequest(builder, [open, failed, answered], (state) => state.vehicles);
}

export const wrongTexts = () => [
  strings('Map.error'),
  // @ts-expect-error a text that there isn't
  strings('Map.eror'),
  // @ts-expect-error a group of texts
  strings('Map'),
];

export function wrongRoutes(navigation: AppNavigation) {
  NavigationService.navigate('WebViewFrame', { url: 'https://operator.example' });
  // @ts-expect-error a route that there isn't
  NavigationService.navigate('Paymnet');
  // @ts-expect-error a page without its address
  NavigationService.navigate('WebViewFrame');
  // @ts-expect-error a number for an address
  navigation.navigate('WebViewFrame', { url: 1 });
}
