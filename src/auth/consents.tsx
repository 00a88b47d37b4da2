/*
 * Shows the consent switches of the sign-up forms and the operator's disclaimer. Each switch takes
 * its wording and link from the closest terms record, falls back to translated wording, and leaves
 * its value to the parent.
 */
import { StyleSheet, View } from 'react-native';
import { selectClosestTermsAndConditions } from '#/backend/auth/selectors';
import { createMarkdownLink, Markdown, SwitchRow } from '#/components/forms';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';

interface ConsentProps {
  value: boolean;
  onValueChange(value: boolean): void;
  testID?: string;
}

/**
 * Joins the sentence and the name of the document with exactly one blank, even if the translation
 * ends in one. Without an address the name stays plain text.
 */
const consent = (key: TextKey, text: string, url?: string) =>
  `${strings(key).trimEnd()} ${url ? createMarkdownLink(text, url) : text}`;

/**
 * Asks for consent to the privacy guidelines, also where the operator's own record of them isn't there yet.
 */
export function PrivacyConsent(props: ConsentProps) {
  // The empty object keeps the destructuring from throwing while there is no record.
  const { privacyGuidelinesText, privacyGuidelinesUrl } =
    useAppSelector(selectClosestTermsAndConditions) ?? {};
  const text = privacyGuidelinesText || strings('Terms.Privacy');
  return <SwitchRow {...props} markdownText={consent('Terms.acceptPrivacy', text, privacyGuidelinesUrl)} />;
}

export function TermsConsent(props: ConsentProps) {
  const { termsAndConditionsText, termsAndConditionsUrl } =
    useAppSelector(selectClosestTermsAndConditions) ?? {};
  // With || an empty text also gives way to the translation, which ?? would keep.
  const text = termsAndConditionsText || strings('Terms.Terms');
  return <SwitchRow {...props} markdownText={consent('Terms.acceptTerms', text, termsAndConditionsUrl)} />;
}

/** A text of the operator for everybody who signs up; most have none. */
export function Disclaimer() {
  const text = strings('account.disclaimer.text');
  if (!text) return null;
  return (
    <View style={styles.disclaimer}>
      <Markdown style={{ color: Colors.colors.GRAY }}>{text}</Markdown>
    </View>
  );
}

const styles = StyleSheet.create({ disclaimer: { marginTop: 16 } });
