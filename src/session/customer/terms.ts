import { call, put } from 'typed-redux-saga';
import { getTermsAndConditionsApi, getTermsAndConditionsByVehicleApi } from '#/backend/endpoints';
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
