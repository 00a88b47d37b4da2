import type { ComponentType } from 'react';
import { useLazyGetPricingOptionsQuery, useLazyGetVehicleByCodeQuery } from '#/backend/queries';
import { useToast } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { toFailure } from '#/foundation/failure';
import { shouldShowGeneralErrorMessage } from '#/foundation/failure/error-alert';
import { getState, useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { isTermsRefusalCode } from '#/onboarding/terms/rules';
import { type CapacityRefusal, useGroupCapacity } from './capacity';
import { type GroupVehicleSeed, selectIsGroupSetUp, vehicleQueued } from './state';

/** Milliseconds in which the rider reads why a vehicle can't join. */
export const GROUP_ADD_FAILURE_TOAST_MS = 5000;

/** Where the rider found the vehicle, for the operators' reports. */
export type GroupAddMethod = 'scan' | 'code' | 'vehicle_sheet';

type Reason =
  | CapacityRefusal['reason']
  | 'not_found'
  | 'not_available'
  | 'lookup_failed'
  | 'terms_required'
  | 'setup_ended';
export type GroupAddResult = { ok: true } | { ok: false; reason: Reason; code: string; limit?: number };

const refusalTexts = {
  already_in_group: 'GroupRide.scanError.alreadyInGroup',
  category_not_allowed: 'GroupRide.scanError.categoryNotAllowed',
  group_full: 'GroupRide.groupFullToast',
  not_found: 'GroupRide.scanError.notFound',
  not_available: 'GroupRide.scanError.notAvailable',
  lookup_failed: 'GroupRide.scanError.lookupFailed',
  // This refusal has no message: the terms themselves open.
  terms_required: null,
} as const;

/** Takes a vehicle into the group. It waits there until the rider starts it. */
export function useAddVehicleToGroup() {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { showError, showSuccess } = useToast();
  const capacity = useGroupCapacity();
  const [getPricingOptions] = useLazyGetPricingOptionsQuery();

  const refuse = (
    code: string,
    method: GroupAddMethod,
    reason: Exclude<Reason, 'setup_ended'>,
    limit?: number,
  ): GroupAddResult => {
    const text = refusalTexts[reason];
    if (text) showError(strings(text, { code, limit: limit ?? 0 }), { duration: GROUP_ADD_FAILURE_TOAST_MS });
    track(AnalyticsEvent.GroupVehicleAddFailed, { reason, method });
    return { ok: false, reason, code, limit };
  };

  const add = async (seed: GroupVehicleSeed, method: GroupAddMethod): Promise<GroupAddResult> => {
    const { vehicleId, code, categoryId } = seed;
    const vehicle = { id: vehicleId, categoryId };
    if (!capacity.isLoaded) {
      capacity.loadMissing();
      return refuse(code, method, 'lookup_failed');
    }
    const refusal = capacity.checkAdd(vehicle);
    if (refusal) return refuse(code, method, refusal.reason, refusal.limit);

    const wasSetUp = selectIsGroupSetUp(getState());
    // A vehicle without a price is taken, or can't be rented, so it can't join.
    const options = await getPricingOptions({ vehicleId }, true)
      .unwrap()
      .catch(() => undefined);
    if (!options) return refuse(code, method, 'lookup_failed');
    if (!options.length) return refuse(code, method, 'not_available');
    if (wasSetUp && !selectIsGroupSetUp(getState())) return { ok: false, reason: 'setup_ended', code };

    const { size, checkAdd } = capacity.latest();
    const lateRefusal = checkAdd(vehicle);
    if (lateRefusal) return refuse(code, method, lateRefusal.reason, lateRefusal.limit);
    dispatch(vehicleQueued(seed));
    showSuccess(strings('GroupRide.vehicleAddedToast', { code }));
    track(AnalyticsEvent.GroupVehicleAdded, { method, groupSize: size + 1 });
    return { ok: true };
  };
  return { add, refuse, capacity };
}

/** What a failed search for a code means to the rider. */
export function classifyLookupFailure(error: unknown) {
  const { status, data } = toFailure(error);
  const { errorCode = '' } = data;
  if (isTermsRefusalCode(errorCode)) return 'terms_required';
  if (status === null) return 'lookup_failed';
  if (status === 404 || errorCode.startsWith('V404')) return 'not_found';
  if (status >= 500 || shouldShowGeneralErrorMessage({ status, ...data })) return 'lookup_failed';
  return errorCode ? 'not_available' : 'lookup_failed';
}

export function useAddVehicleToGroupByCode() {
  const { add, refuse, capacity } = useAddVehicleToGroup();
  const [getVehicleByCode] = useLazyGetVehicleByCodeQuery();
  return {
    add: async (code: string, method: GroupAddMethod): Promise<GroupAddResult> => {
      if (!capacity.isLoaded) {
        capacity.loadMissing();
        return refuse(code, method, 'lookup_failed');
      }
      if (capacity.isCodeInGroup(code)) return refuse(code, method, 'already_in_group');
      if (capacity.fullLimit !== undefined) return refuse(code, method, 'group_full', capacity.fullLimit);
      try {
        const vehicle = await getVehicleByCode({ code, silentErrors: true }).unwrap();
        if (!vehicle?.id) return refuse(code, method, 'lookup_failed');
        const { id: vehicleId, categoryId, branchId } = vehicle;
        return add({ vehicleId, code: vehicle.code || code, categoryId, branchId }, method);
      } catch (error) {
        return refuse(code, method, classifyLookupFailure(error));
      }
    },
  };
}

export type AddVehicleToGroupByCode = ReturnType<typeof useAddVehicleToGroupByCode>['add'];

interface GroupAddProps {
  addVehicleToGroupByCode?: AddVehicleToGroupByCode;
}

/** Lets a scanner take vehicles into the group where it was opened for that. */
export function withAddVehicleToGroupByCode<Props extends { route: { params?: { purpose?: string } } }>(
  Screen: ComponentType<Props & GroupAddProps>,
) {
  const ForGroup = (props: Props) => (
    <Screen {...props} addVehicleToGroupByCode={useAddVehicleToGroupByCode().add} />
  );
  const Wrapped = (props: Props) =>
    props.route.params?.purpose === 'groupAdd' ? <ForGroup {...props} /> : <Screen {...props} />;
  Wrapped.displayName = `withAddVehicleToGroupByCode(${Screen.displayName || Screen.name || 'Component'})`;
  return Wrapped;
}
