/*
 * Fetches the terms and conditions, in general or for a vehicle, and hands them to the store with
 * a success action. Both workflows pass the payload of their action to the endpoint unchanged and
 * take the content out of the answer with bodyOf. Each gives failingWith its own action for a
 * failure.
 */
import { call, put } from 'typed-redux-saga';
import {
  type getTermsAndConditions,
  type getTermsAndConditionsByVehicle,
  getTermsAndConditionsByVehicleFail,
  getTermsAndConditionsByVehicleSuccess,
  getTermsAndConditionsFail,
  getTermsAndConditionsSuccess,
} from '#/foundation/actions/auth';
import { bodyOf } from '#/foundation/failure';
import { failingWith } from '#/foundation/workflow';
import { getTermsAndConditionsApi, getTermsAndConditionsByVehicleApi } from '../endpoints';

export const getTermsAndConditions$ = failingWith(
  getTermsAndConditionsFail,
  function* ({ payload }: ReturnType<typeof getTermsAndConditions>) {
    const terms = bodyOf(yield* call(getTermsAndConditionsApi, payload));
    yield* put(getTermsAndConditionsSuccess(terms));
  },
);

export const getTermsAndConditionsByVehicle$ = failingWith(
  getTermsAndConditionsByVehicleFail,
  function* ({ payload }: ReturnType<typeof getTermsAndConditionsByVehicle>) {
    const terms = bodyOf(yield* call(getTermsAndConditionsByVehicleApi, payload));
    yield* put(getTermsAndConditionsByVehicleSuccess(terms));
  },
);
