/*
 * Puts the extension dialog into a bottom modal; isVisible opens it and also tells the content
 * when to ask for prices.
 */
import { ModalBottom } from '#/components/legacy';
import { ExtendBookingContent, type ExtendBookingContentProps } from './content';

export const ExtendBookingModal = (props: ExtendBookingContentProps & { isVisible: boolean }) => (
  <ModalBottom
    isOpen={props.isVisible}
    backButtonClose
    closeModal={props.onClose}
    backdropOpacity={0.4}
    useCloseIcon
  >
    <ExtendBookingContent {...props} />
  </ModalBottom>
);
