/*
 * Draws a dialog at the bottom of the screen with an icon, a title, a text and one button. It has
 * no state of its own and is open from the moment it is drawn, so onCloseModal must make the
 * caller stop drawing it.
 */
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ModalBottom, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';

interface SuccessBottomModalProps {
  /** Called however the rider closes the dialog. */
  onCloseModal(): void;
  /**
   * A default steps in only where a value is undefined, so an empty string stays empty. The
   * default texts are looked up at each render and not once at load.
   */
  iconName?: string;
  title?: string;
  description?: string;
  buttonText?: string;
  /**
   * The custom styles come last in their arrays and so win over the built-in ones, the colours of
   * the texts included.
   */
  customContainerStyles?: StyleProp<ViewStyle>;
  customTitleStyles?: StyleProp<TextStyle>;
  customDescriptionStyles?: StyleProp<TextStyle>;
  backdropOpacity?: number;
}

/** Thanks for a purchase. It is open for as long as it is drawn. */
export function SuccessBottomModal({
  onCloseModal,
  iconName = 'check',
  title = strings('SuccessModal.title'),
  description = strings('SuccessModal.description'),
  buttonText = strings('SuccessModal.buttonLabel'),
  customContainerStyles,
  customTitleStyles,
  customDescriptionStyles,
  backdropOpacity = 0.8,
}: SuccessBottomModalProps) {
  return (
    <ModalBottom isOpen closeModal={onCloseModal} backButtonClose backdropOpacity={backdropOpacity}>
      <View style={[styles.content, customContainerStyles]}>
        <Icon name={iconName} size={56} color={Colors.colors.SUCCESS} />
        <Text accessibilityRole="header" style={[styles.title, { color: ink() }, customTitleStyles]}>
          {title}
        </Text>
        <Text style={[styles.description, { color: ink(Colors.colors.GRAY_700) }, customDescriptionStyles]}>
          {description}
        </Text>
        <ButtonSubmit text={buttonText} call={onCloseModal} />
      </View>
    </ModalBottom>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: 16, paddingTop: 8 },
  title: { fontSize: 22, fontWeight: '700', textAlign: 'center' },
  description: { fontSize: 16, lineHeight: 22, textAlign: 'center', marginBottom: 16 },
});
