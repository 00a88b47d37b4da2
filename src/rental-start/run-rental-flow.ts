import type { CustomTutorial } from '#/foundation/records';

type Proceed = () => Promise<void>;

export interface RentalFlow {
  /** The hold that becomes the ride. Without it a new ride is created. */
  activeReservationId?: number;
  startReservation(rentalId: number): Promise<unknown>;
  createRental(): Promise<{ id?: number } | undefined>;
  openActiveRentalSheet(): void;
  categoryRequestsCleanlinessRating: boolean;
  openCleanlinessRatingSheet(rentalId: number): void;
  /** True when the tutorial opened: it will go on by itself. */
  presentFirstRentalTutorial(proceed: Proceed): Promise<boolean>;
  findPreRentalTutorial(): Promise<CustomTutorial | undefined>;
  openTutorialSheet(tutorial: CustomTutorial, proceed: Proceed): void;
  setIsLoading(isLoading: boolean): void;
}

/** Leads from the rider's wish to the ride: one tutorial at most, the start, then the sheets of the ride. */
export async function runRentalFlow(flow: RentalFlow) {
  const proceed = async () => {
    flow.setIsLoading(true);
    try {
      const { activeReservationId } = flow;
      let rentalId = activeReservationId;
      if (activeReservationId) await flow.startReservation(activeReservationId);
      else rentalId = (await flow.createRental())?.id;
      flow.openActiveRentalSheet();
      if (flow.categoryRequestsCleanlinessRating && rentalId) flow.openCleanlinessRatingSheet(rentalId);
    } finally {
      flow.setIsLoading(false);
    }
  };
  if (await flow.presentFirstRentalTutorial(proceed)) return;
  const tutorial = await flow.findPreRentalTutorial();
  if (tutorial) flow.openTutorialSheet(tutorial, proceed);
  else await proceed();
}
