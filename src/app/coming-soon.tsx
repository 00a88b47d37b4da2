import { useRoute } from '@react-navigation/native';
import { useAppNavigation } from '#/foundation/navigation';
import { Notice } from './notice';

/** "CreditCardDetails" reads "Credit card details". */
const readable = (route: string) => {
  const words = route.replace(/(Screen|Navigator|Stack)$/, '').replace(/([a-z])([A-Z])/g, '$1 $2');
  return words[0] + words.slice(1).toLowerCase();
};

/** Stands in for every screen that isn't there yet. */
export function ComingSoon() {
  const { name } = useRoute();
  const navigation = useAppNavigation();
  const title = readable(name);
  const goBack = navigation.canGoBack() ? () => navigation.goBack() : undefined;
  return (
    <Notice
      title={title}
      description="We are still building this screen. You will find it here soon."
      button={goBack && 'Go back'}
      onPress={goBack}
    />
  );
}
