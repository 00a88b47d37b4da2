import { useCallback } from 'react';
import { selectRentalSettings } from '#/backend/auth/selectors';
import { getState } from '#/foundation/store';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { useMapActions, useSheetNavigation } from '#/map/sheets';
import { createReservation, createReservationFail, createReservationSuccess } from '#/rental/actions';
import { type RentalFlow, runRentalFlow } from './run-rental-flow';
import type { useRentalTutorials } from './tutorials';

type Steps = Pick<RentalFlow, 'createRental' | 'openActiveRentalSheet'> &
  Partial<Pick<RentalFlow, 'activeReservationId' | 'startReservation' | 'setIsLoading'>>;

interface RunOptions extends Steps {
  categoryId?: number;
  /** Wraps the step that a tutorial continues, so that the caller's own guard holds for it. */
  resume?(proceed: () => Promise<void>): () => Promise<void>;
}

const nothingHeld = () => Promise.reject(new Error('No reservation to start'));
const asItIs = (proceed: () => Promise<void>) => proceed;

/**
 * Swallows the step's failure: a tutorial calls back when nobody waits any more, and the rider has been told of
 * what failed.
 */
const quietly = (proceed: () => Promise<void>) => () => proceed().catch(() => {});

/** The steps that every start of a ride from the sheets has in common. */
export function useRentalStartFlow({
  presentFirstRentalTutorial,
  findTriggeredTutorial,
}: ReturnType<typeof useRentalTutorials>) {
  const sheets = useSheetNavigation();
  const map = useMapActions();
  const createRentalRequest = usePromisifyAction({
    action: createReservation,
    success: createReservationSuccess,
    fail: createReservationFail,
  });

  /** True when the operator needs to know where the rider is and doesn't: the rider is asked, and taps again. */
  const requestLocationIfMissing = useCallback(() => {
    const state = getState();
    if (!selectRentalSettings(state).forceGPS || state.map.isEnabledLocation) return false;
    map.findCoordinates(true, true, true);
    return true;
  }, [map]);

  const run = useCallback(
    ({ categoryId, resume = asItIs, ...steps }: RunOptions) => {
      return runRentalFlow({
        startReservation: nothingHeld,
        setIsLoading: () => {},
        ...steps,
        // The workflow asks how clean the vehicle is, once that is open.
        categoryRequestsCleanlinessRating: false,
        openCleanlinessRatingSheet: () => {},
        presentFirstRentalTutorial: (proceed) => presentFirstRentalTutorial(quietly(resume(proceed))),
        findPreRentalTutorial: () => findTriggeredTutorial('START_RENTAL', categoryId),
        openTutorialSheet: (tutorial, proceed) =>
          sheets.navigate('RentalTutorial', { tutorial, callbackFunction: quietly(resume(proceed)) }),
      });
    },
    [sheets, presentFirstRentalTutorial, findTriggeredTutorial],
  );
  return { requestLocationIfMissing, createRentalRequest, run };
}
