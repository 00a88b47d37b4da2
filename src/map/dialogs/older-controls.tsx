/*
 * Connects the tailbox button and the tutorial before a ride to the store and to the shared state
 * of the map's dialogs. Both render nothing until their data is there: the id of an active rental,
 * or tutorial data among the open dialogs.
 */
import { ButtonTailbox } from '#/components/legacy';
import { rentalOperation } from '#/foundation/actions/map';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { selectActiveRental } from '#/rental/selectors';
import { RentalTutorialModal } from '#/rental-end/rental-tutorial-modal';
import { useChangeDialogs, useOpenDialogs } from './host';

/** The tailbox button, for the older sheet of the ride. */
export function TailboxButton({ bottom }: { bottom: number }) {
  const dispatch = useAppDispatch();
  const rentalId = useAppSelector((state) => selectActiveRental(state).id);
  if (!rentalId) return null;
  return (
    <ButtonTailbox
      rentalId={rentalId}
      bottom={bottom}
      rentalOperation={(request) => dispatch(rentalOperation(request))}
    />
  );
}

/**
 * The tutorial's data doubles as its open flag: closing sets it to null, and the check below then
 * removes the modal.
 */
export function PreRentalTutorial() {
  const { rentalTutorial } = useOpenDialogs();
  const change = useChangeDialogs();
  if (!rentalTutorial) return null;
  return (
    <RentalTutorialModal
      displayPreRentalTutorial
      rentalTutorialData={rentalTutorial}
      onClose={() => change({ rentalTutorial: null })}
    />
  );
}
