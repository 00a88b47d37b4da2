import { StyleSheet } from 'react-native';
import { stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { ButtonSubmit, ScreenSafeArea, Text, Title } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import type { TextKey } from '#/foundation/texts/translations';

interface StartScreenProps {
  heading: string;
  body: string;
  button: string;
  disabled?: boolean;
  onStart(): void;
}

/** The screen before a check, which says what the rider is asked for. */
export function StartScreen({ heading, body, button, disabled, onStart }: StartScreenProps) {
  const { HeadingTwo, paragraph } = stylesHeadings(Colors.colors);
  return (
    <FormScreen
      footer={
        <ScreenSafeArea style={styles.footer}>
          <ButtonSubmit text={button} call={onStart} disabled={disabled} />
        </ScreenSafeArea>
      }
    >
      <Title accessibilityRole="header" style={[HeadingTwo, styles.heading]}>
        {heading}
      </Title>
      <Text style={paragraph}>{body}</Text>
    </FormScreen>
  );
}

/** The header of both screens of a check, which can be left for whatever was there before it. */
export const verificationHeader =
  (title: TextKey) =>
  ({ navigation }: ScreenProps) => ({
    ...screenHeader({ title, close: { onPress: () => navigation.getParent()?.goBack() } }),
    headerBackVisible: false,
  });

const styles = StyleSheet.create({
  heading: { marginBottom: 12 },
  footer: { paddingHorizontal: 30, paddingTop: 12 },
});
