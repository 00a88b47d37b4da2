import { type ActivityIndicatorProps, ActivityIndicator as PlainIndicator } from 'react-native';
import { useTranslations } from './kit-texts';

/** The platform's own sign of waiting, which tells riders who hear it that something is on its way. */
export const ActivityIndicator = (props: ActivityIndicatorProps) => (
  <PlainIndicator accessibilityLabel={useTranslations().loading} {...props} />
);
