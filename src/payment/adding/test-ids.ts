import { createTestIDFactory } from '#/foundation/test-ids';

export const AddCreditCardTestID = createTestIDFactory('add-credit-card', {
  screen: 'screen',
  closeButton: 'close-button',
  numberInput: 'number-input',
  holderInput: 'holder-input',
  expiryInput: 'expiry-input',
  cvcInput: 'cvc-input',
  submitButton: 'submit-button',
  processingView: 'processing-view',
});
