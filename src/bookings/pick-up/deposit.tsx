import { ButtonSubmit } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { strings } from '#/foundation/texts/translations';
import { InstructionScreen } from './instruction';
import { usePickUpStep } from './steps';

export const bookingDepositNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ close: { onPress: () => navigation.goBack() } });

/** Tells how much is held back on the rider's card. The operator does that with the pick-up. */
export function BookingDeposit() {
  const { goOn, pickUp, openMap } = usePickUpStep('BookingDeposit');
  const confirm = () => {
    if (goOn()) return;
    pickUp();
    openMap();
  };
  return (
    <InstructionScreen
      icon="credit-card"
      title={strings('Bookings.depositScreen.title')}
      description={strings('Bookings.depositScreen.description')}
    >
      <ButtonSubmit text={strings('Bookings.depositScreen.ok')} call={confirm} />
    </InstructionScreen>
  );
}
