import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { type GroupAction, runGroupAction, selectIsGroupBusy, selectRunningGroupAction } from './state';

/** Lets the group's vehicles act one at a time: while one parks or ends, the others wait. */
export function useGroupActionLock() {
  const dispatch = useAppDispatch();
  const isBusy = useAppSelector(selectIsGroupBusy);
  const runningAction = useAppSelector(selectRunningGroupAction);
  const run = (kind: Exclude<GroupAction['kind'], 'start'>, rentalId: number, task: () => unknown) =>
    dispatch(runGroupAction({ kind, rentalId, task: async () => task() }));
  return { isBusy, runningAction, run };
}
