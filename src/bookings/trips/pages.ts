import { useRef } from 'react';
import { isFailure } from '#/foundation/failure';
import { getState, type RootState, useAppDispatch } from '#/foundation/store';

interface Paged {
  errors: unknown;
  isLoading: boolean;
}

/** Asks for one page after the other, and again for one that didn't arrive. */
export function usePages(
  select: (state: RootState) => Paged,
  load: (page: { page: number }) => { type: string },
) {
  const dispatch = useAppDispatch();
  const page = useRef(0);
  return {
    loadNext() {
      const { errors, isLoading } = select(getState());
      if (isLoading) return;
      if (!isFailure(errors)) page.current += 1;
      dispatch(load({ page: page.current }));
    },
    restart() {
      page.current = 0;
    },
  };
}
