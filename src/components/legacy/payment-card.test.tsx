/*
 * Checks the picture, size and text that `CardSummary` shows for a payment method, and the sign
 * that `CreditCardIcon` falls back to.
 */
import { render, screen } from '@testing-library/react-native';
import { CardSummary, CreditCardIcon } from './payment-card';

// The PayPal row also carries a Visa brand, to prove that the type decides first. Its owner is cut
// to 22 characters and three dots, 25 in all.
test.each([
  [{ type: 'card', brand: 'VISA', last4: '4242' }, 'Visa', { width: 50 }, '**** 4242'],
  [{ brand: 'other', brandNormalized: 'visa' }, 'Visa', { width: 50 }, undefined],
  [{ brand: 'mc', last4: '5100' }, 'Mastercard', { width: 50 }, '**** 5100'],
  [{ brand: 'amex', last4: '1009' }, 'American Express', { width: 40, height: 40 }, '**** 1009'],
  [{ brand: 'mc_applepay', last4: '5100' }, 'Apple Pay', { width: 50, height: 50 }, '**** 5100'],
  [
    { type: 'PAYPAL', brand: 'visa', owner: 'a-rider-with-a-long-name@mail' },
    'PayPal',
    { width: 25, height: 25 },
    'a-rider-with-a-long-na...',
  ],
  [{ type: 'sepa', last4: '3000' }, 'SEPA', { width: 50 }, '**** 3000'],
  [{ type: 'APPLEPAY' }, 'Apple Pay', { width: 42, height: 52 }, undefined],
  [{ type: 'GOOGLEPAY', owner: 'Ada' }, 'Google Pay', { width: 48, height: 32 }, 'Ada'],
])('%j is shown as %s', (card, brand, size, label) => {
  render(<CardSummary card={card} iconStyle={{ marginTop: 3 }} />);
  expect(screen.getByLabelText(brand)).toHaveStyle({ ...size, marginTop: 3 });
  // A method without a label draws no text, so the query gives null and `?.` turns that into the
  // expected `undefined`.
  expect(screen.queryByText(/./)?.props.children).toBe(label);
});

// Upper-case 'MC' finds no picture, as only Visa is compared without regard to case.
test('a card of another brand has the common sign', () => {
  const { root } = render(<CreditCardIcon card={{ brand: 'MC' }} />);
  expect(root).toHaveTextContent(/^.$/);
});
