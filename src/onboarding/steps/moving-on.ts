import { useMovingOn } from '#/components/moving-on';
import { type CustomerEdit, editCustomer } from '#/foundation/actions/auth';
import { useAppDispatch } from '#/foundation/store';

/** Saves what a step has asked for. The workflow behind it opens the next step. */
export function useSaveStep() {
  const dispatch = useAppDispatch();
  const [isSaving, moveOn] = useMovingOn();
  const save = (fields: CustomerEdit) => {
    if (isSaving) return;
    dispatch(editCustomer(fields));
    moveOn();
  };
  return { save, isSaving };
}
