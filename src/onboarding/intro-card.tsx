import { type ReactNode, useContext } from 'react';
import {
  Image,
  type ImageSourcePropType,
  ScrollView,
  StyleSheet,
  TouchableOpacity,
  View,
} from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';

interface IntroCardProps {
  iconName?: string;
  /** By day; white where the operator is dark. */
  iconColor?: string;
  text?: string;
  description?: string;
  buttonText?: string;
  buttonOnPress?(): void;
  /** Shows the picture with its caption. */
  hasImage?: boolean;
  imageText?: string;
  imageSource?: ImageSourcePropType;
  hasTextButton?: boolean;
  textButtonText?: string;
  textButtonOnPress?(): void;
  /** Over everything, such as a sheet that the screen opens itself. */
  modal?: ReactNode;
}

/** A whole screen that introduces one thing and offers to begin with it. */
export function IntroCard({
  iconName,
  iconColor,
  text,
  description,
  buttonText,
  buttonOnPress,
  hasImage = false,
  imageText,
  imageSource,
  hasTextButton = false,
  textButtonText,
  textButtonOnPress,
  modal,
}: IntroCardProps) {
  // The crash screen is drawn with it: it must not need anything around it.
  const bottom = useContext(SafeAreaInsetsContext)?.bottom ?? 0;
  const { ACTIVE, BACKGROUND, GRAY_1000 } = Colors.colors;
  return (
    <View style={[styles.screen, { backgroundColor: BACKGROUND }]}>
      <ScrollView contentContainerStyle={styles.information}>
        <View style={[styles.introduction, hasImage && styles.aboveImage]}>
          {iconName && <Icon name={iconName} size={56} color={ink(iconColor)} />}
          <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
            {text}
          </Title>
          <Text style={[styles.description, { color: ink(GRAY_1000) }]}>{description}</Text>
        </View>
        {hasImage && (
          <View style={styles.image}>
            <Text style={[styles.caption, { color: ink(GRAY_1000) }]}>{imageText}</Text>
            <Image source={imageSource} resizeMode="contain" style={styles.picture} />
          </View>
        )}
      </ScrollView>
      <View style={[styles.buttons, { paddingBottom: 25 + bottom }]}>
        <ButtonSubmit text={buttonText} call={buttonOnPress} />
        {hasTextButton && (
          <TouchableOpacity accessibilityRole="button" hitSlop={8} onPress={textButtonOnPress}>
            <Text style={[styles.textButton, { color: ACTIVE }]}>{textButtonText}</Text>
          </TouchableOpacity>
        )}
      </View>
      {modal}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  information: { flexGrow: 1, paddingHorizontal: 30 },
  introduction: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, paddingVertical: 20 },
  aboveImage: { flex: 2, paddingTop: 80 },
  title: { fontSize: 24, lineHeight: 30, textAlign: 'center' },
  description: { fontSize: 16, lineHeight: 24, textAlign: 'center' },
  image: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8 },
  caption: { fontSize: 12, textAlign: 'center' },
  picture: { width: '100%', height: 34 },
  buttons: { paddingHorizontal: 30 },
  textButton: { minHeight: 32, fontSize: 16, fontWeight: '600', textAlign: 'center' },
});
