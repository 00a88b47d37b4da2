import { useEffect, useState } from 'react';
import { ButtonSubmit } from '#/components/legacy';
import { screenHeader } from '#/components/legacy/screen-header';
import { strings } from '#/foundation/texts/translations';
import { InstructionScreen } from './instruction';
import { usePickUpStep } from './steps';

export const bookingUnplugChargerNavigationOptions = () => ({ ...screenHeader({}), gestureEnabled: false });

/** Milliseconds in which the rider can read the instruction. */
const READING_TIME = 3000;

/**
 * The step that asks for the cable to be unplugged. It comes off only once the vehicle has been handed over, so
 * that happens on opening.
 */
export function BookingUnplugCharger() {
  const { goOn, pickUp, openMap } = usePickUpStep('BookingUnplugCharger');
  const [canLeave, setCanLeave] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setCanLeave(true), READING_TIME);
    pickUp();
    goOn();
    return () => clearTimeout(timer);
  }, []);
  return (
    <InstructionScreen
      icon="charger"
      title={strings('Bookings.charger.unplugTitle')}
      description={strings('Bookings.charger.unplugDescription')}
    >
      {canLeave && <ButtonSubmit text={strings('Bookings.depositScreen.ok')} call={openMap} />}
    </InstructionScreen>
  );
}
