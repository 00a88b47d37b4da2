/*
 * Shows the legacy bottom dialog twice with the same purchase content: once inside a bounded box,
 * once over the whole screen. Each Purchase keeps its own open state, so closing one leaves the
 * other alone.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ButtonSubmit, ModalBottom, ModalElements } from '#/components/legacy';
import { Images } from '#/design/images';
import { Sample } from '../gallery';
import { Operator } from '../operator';

function Purchase({ coverScreen }: { coverScreen: boolean }) {
  // Used for the first render only. With coverScreen false the dialog starts open; with true it
  // starts closed and waits for its button, so it does not hide the gallery on arrival.
  const [isOpen, setOpen] = useState(!coverScreen);
  // The one way to close, handed to closeModal, to "Confirm" and to "Cancel" alike; none of them
  // does anything further.
  const close = () => setOpen(false);
  // The coverScreen flag also picks the button text, the close icon (only within the parent) and
  // the price in the header (only over the screen).
  return (
    <>
      <ButtonSubmit text={coverScreen ? 'Open over the screen' : 'Open'} call={() => setOpen(true)} />
      <ModalBottom
        isOpen={isOpen}
        closeModal={close}
        coverScreen={coverScreen}
        backButtonClose
        useCloseIcon={!coverScreen}
        backdropOpacity={0.4}
        buttonSectionText="The pass ends by itself."
        hasButton
        buttonText="Confirm"
        buttonOnPress={close}
        hasTextButton
        textButtonText="Cancel"
        textButtonOnPress={close}
      >
        <ModalElements.Header headerText="Ride pass" additionalHeader={coverScreen ? '€9.90' : ''} />
        <ModalElements.Separator hasLine />
        <ModalElements.TextBlock leftText="Valid for" rightText="30 days" />
        <ModalElements.Card card={{ brand: 'visa', last4: '4242' }} textButtonText="Change" />
        <ModalElements.CardIcon icon={Images.idealIcon} text="iDEAL" />
        <ModalElements.Separator />
        <ModalElements.Text text="Unlock every scooter for free." />
        <ModalElements.Text isParagraph>By clicking Confirm, you agree to the terms.</ModalElements.Text>
      </ModalBottom>
    </>
  );
}

/**
 * The box is 700 high and clips with overflow hidden, so the first dialog stays within it and
 * cannot paint over its neighbours.
 */
export default () => (
  <Operator>
    <Sample name="within its parent, and over the screen" stacked>
      <View style={{ height: 700, marginHorizontal: -16, overflow: 'hidden', backgroundColor: '#CFE0D5' }}>
        <Purchase coverScreen={false} />
      </View>
      <Purchase coverScreen />
    </Sample>
  </Operator>
);
