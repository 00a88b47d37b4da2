import {
  createContext,
  type PropsWithChildren,
  type RefObject,
  useContext,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppSelector } from '#/foundation/store';
import { selectInsurance } from '#/rental/insurance';
import { useRentalAdditions } from './additions';

interface InsuranceState {
  insuranceSelected: boolean;
  toggleInsuranceSelected(value: boolean): void;
  forgetChoice(): void;
  /**
   * Sends a change of the choice at once that still waits to be sent. A ride mustn't begin with the protection of
   * before.
   */
  pendingUpdate: RefObject<(() => Promise<void>) | null>;
}
const InsuranceOptionContext = createContext<InsuranceState | null>(null);

interface ProviderProps {
  /** The protection of the held vehicle. As long as the rider chooses nothing else, the choice follows it. */
  initialValue?: boolean;
  /** A sheet that goes on to another vehicle starts with a new choice. */
  vehicleId?: number;
}

/** Keeps the rider's choice of protection for everything in one vehicle's sheet. */
export function InsuranceToggleProvider({
  initialValue,
  vehicleId,
  children,
}: PropsWithChildren<ProviderProps>) {
  const [choice, setChoice] = useState<{ vehicleId?: number; isOn: boolean }>();
  const isOwn = choice !== undefined && choice.vehicleId === vehicleId;
  if (choice && (!isOwn || choice.isOn === initialValue)) setChoice(undefined);
  const insuranceSelected = (isOwn ? choice.isOn : initialValue) ?? false;
  const pendingUpdate = useRef<(() => Promise<void>) | null>(null);
  const value = useMemo(
    () => ({
      pendingUpdate,
      forgetChoice: () => setChoice(undefined),
      insuranceSelected,
      toggleInsuranceSelected: (isOn: boolean) => setChoice({ vehicleId, isOn }),
    }),
    [insuranceSelected, vehicleId],
  );
  return <InsuranceOptionContext value={value}>{children}</InsuranceOptionContext>;
}

export function useInsuranceState() {
  const state = useContext(InsuranceOptionContext);
  if (!state) throw new Error('Must use inside of InsuranceOptionContext');
  return state;
}

/** The protection that is offered with the vehicle, and whether the rider wants it. */
export function useInsuranceOption(vehicleId?: number) {
  const { insuranceSelected, toggleInsuranceSelected } = useInsuranceState();
  const { track } = useAnalytics();
  const isAlwaysInsured = useAppSelector(selectInsurance);
  const [option] = useRentalAdditions(vehicleId).insuranceAdditions;
  return {
    showToggle: !isAlwaysInsured && Boolean(option),
    selected: insuranceSelected,
    setSelected(enabled: boolean) {
      track(AnalyticsEvent.ProtectionToggled, { vehicleId, enabled });
      toggleInsuranceSelected(enabled);
    },
    option,
  };
}
