import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { mergeTexts, strings } from '#/foundation/texts/translations';
import { TranslatedText } from './translated-text';

test('prices and notes stand where each language has a place for them', () => {
  const id = 'RidePasses.ridePassPlan.purchaseInfo';
  const components = { membershipPrice: <Text>€ 9.90</Text>, taxTransparency: 'incl. VAT' };
  const { rerender } = render(<TranslatedText translationId={id} params={{ components }} />);
  screen.getByText(/one-off charge of € 9.90 from your/);

  mergeTexts('en', {
    Map: { unlockPrice: '<taxTransparency />: {{amount}}{{none}} <other/>für <membershipPrice/>' },
  });
  rerender(<TranslatedText translationId="Map.unlockPrice" params={{ components, values: { amount: 3 } }} />);
  screen.getByText('incl. VAT: 3 für € 9.90');

  rerender(<TranslatedText translationId="Map.insurance" />);
  screen.getByText(strings('Map.insurance'));
});
