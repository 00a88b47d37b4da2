import { type ReactNode, useContext } from 'react';
import { type ImageSourcePropType, ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Picture } from '#/design/image';
import { Colors } from '#/design/theming/legacy-palette';
import { Icon } from '../icon-font';
import { ButtonSubmit } from './button-submit';
import { ink } from './ink';
import { TextComponent } from './text';

interface InfoDialogProps {
  iconName?: string;
  /** Colour of the icon by day; it is white where the operator is dark. */
  iconColor?: string;
  text?: string;
  description?: string;
  buttonText?: string;
  buttonOnPress?(): void;
  buttonTestID?: string;
  /** Shows a partner's logo, with a word about the partner. */
  hasImage?: boolean;
  imageText?: string;
  imageSource?: ImageSourcePropType;
  hasTextButton?: boolean;
  textButtonText?: string;
  textButtonOnPress?(): void;
  /** A dialog that lies over the page. */
  modal?: ReactNode;
}

/** A whole screen that explains one thing. */
export function InfoDialog({
  iconName,
  iconColor,
  text,
  description,
  buttonText,
  buttonOnPress,
  buttonTestID,
  hasImage = false,
  imageText,
  imageSource,
  hasTextButton = false,
  textButtonText,
  textButtonOnPress,
  modal,
}: InfoDialogProps) {
  const { BACKGROUND, GRAY } = Colors.colors;
  const color = ink();
  // The crash screen uses this component, so it must not need any provider around it.
  const { top, bottom } = useContext(SafeAreaInsetsContext) ?? { top: 0, bottom: 0 };
  return (
    <View style={[styles.page, { backgroundColor: BACKGROUND, paddingTop: top, paddingBottom: bottom }]}>
      <ScrollView style={styles.whole} contentContainerStyle={styles.content}>
        <View style={[styles.section, hasImage ? styles.larger : styles.grown]}>
          {iconName && <Icon name={iconName} size={56} color={ink(iconColor)} />}
          <TextComponent accessibilityRole="header" style={[styles.title, { color }]}>
            {text}
          </TextComponent>
          <TextComponent style={[styles.description, { color: ink(GRAY) }]}>{description}</TextComponent>
        </View>
        {hasImage && (
          <View style={[styles.section, styles.grown]}>
            <TextComponent style={styles.imageText}>{imageText}</TextComponent>
            <Picture source={imageSource} contentFit="contain" style={styles.image} />
          </View>
        )}
      </ScrollView>
      <View style={styles.buttons}>
        <ButtonSubmit text={buttonText} call={buttonOnPress} testID={buttonTestID} />
        {hasTextButton && (
          <TouchableOpacity accessibilityRole="button" onPress={textButtonOnPress} style={styles.textButton}>
            <TextComponent style={[styles.textButtonText, { color }]}>{textButtonText}</TextComponent>
          </TouchableOpacity>
        )}
      </View>
      {modal}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 25 },
  whole: { flex: 1 },
  content: { flexGrow: 1 },
  grown: { flexGrow: 1 },
  section: { alignItems: 'center', justifyContent: 'center' },
  larger: { flexGrow: 2, marginTop: 80 },
  title: {
    fontSize: 22,
    fontWeight: '700',
    lineHeight: 26,
    letterSpacing: 1.19,
    textAlign: 'center',
    marginTop: 40,
  },
  description: { fontSize: 16, fontWeight: '500', textAlign: 'center', marginTop: 25 },
  imageText: { fontSize: 10, fontWeight: '700', lineHeight: 12, textAlign: 'center', marginBottom: 10 },
  image: { width: '100%', height: 34 },
  buttons: { marginBottom: 25 },
  textButton: { alignSelf: 'center', minHeight: 44, justifyContent: 'center' },
  textButtonText: { fontSize: 16, fontWeight: '500', letterSpacing: 1.19, textAlign: 'center' },
});
