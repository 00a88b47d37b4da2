import { createContext, type PropsWithChildren, type ReactNode, useContext, useMemo, useState } from 'react';
import { Alone, EachAlone } from '#/components/alone';
import { useNewVehicleSheetUiEnabled } from '#/components/features';
import type { CustomTutorial } from '#/foundation/records';
import { type RootState, useAppSelector } from '#/foundation/store';
import { useSheetNavigation } from '../sheets';

/**
 * The tutorial that a rider sees before the ride, and what they wanted to do, which happens once they are through
 * it.
 */
export interface RentalTutorial {
  tutorial: CustomTutorial;
  callbackFunction(): void;
}

/** What lies open over the map, as far as only the map needs to know. Each map begins anew. */
export interface OpenDialogs {
  /** The older vehicle filter. */
  isFilterOpen: boolean;
  /** The older questions before a hold is given up. */
  isCancelling: boolean;
  /** The older tutorial before a ride. */
  rentalTutorial: RentalTutorial | null;
  /** Whether the rider wants to be led back to where the ride began. */
  isGuideOpen: boolean;
  /** The rider came to the stations for the first time. */
  isStationModeNew: boolean;
  /** A place for a booking has been chosen by hand before. */
  hasChosenPlace: boolean;
  /** The older list of all vehicles that the rider has at once: to give them back, or to lock and unlock them. */
  ridesList: 'checkOut' | 'parking' | null;
}

const closed: OpenDialogs = {
  isFilterOpen: false,
  isCancelling: false,
  rentalTutorial: null,
  isGuideOpen: false,
  isStationModeNew: false,
  hasChosenPlace: false,
  ridesList: null,
};

type Change = (changes: Partial<OpenDialogs>) => void;

const OpenDialogsContext = createContext(closed);
const ChangeContext = createContext<Change>(() => {});

export function MapDialogsProvider({ children }: PropsWithChildren) {
  const [open, setOpen] = useState(closed);
  const change = useMemo<Change>(() => (changes) => setOpen((before) => ({ ...before, ...changes })), []);
  return (
    <ChangeContext value={change}>
      <OpenDialogsContext value={open}>{children}</OpenDialogsContext>
    </ChangeContext>
  );
}

export const useOpenDialogs = () => useContext(OpenDialogsContext);
/** The change function is the same at every render, so effects may depend on it. */
export const useChangeDialogs = () => useContext(ChangeContext);

export type Condition = (state: RootState, open: OpenDialogs) => boolean;

/** Mounts its children while the condition holds, and renders again only when the answer changes. */
export function When({ is, children }: { is: Condition; children: ReactNode }) {
  const open = useOpenDialogs();
  return useAppSelector((state) => is(state, open)) && <Alone>{children}</Alone>;
}

/** Shows its children only for operators who still have the older sheets. */
export const OlderSheets = ({ children }: PropsWithChildren) =>
  !useNewVehicleSheetUiEnabled() && <EachAlone>{children}</EachAlone>;

/** Explains a ride before it begins, in the sheet or the older dialog. */
export function useOpenPreRentalTutorial() {
  const { navigate } = useSheetNavigation();
  const hasSheets = useNewVehicleSheetUiEnabled();
  const change = useChangeDialogs();
  return (rentalTutorial: RentalTutorial) => {
    if (hasSheets) navigate('RentalTutorial', rentalTutorial);
    else change({ rentalTutorial });
  };
}
