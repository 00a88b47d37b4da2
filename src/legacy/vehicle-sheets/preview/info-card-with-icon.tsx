import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Icon } from '#/components/icon-font';
import { buttonInk, ink } from '#/components/legacy/ink';
import { TextComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';

interface InfoCardWithIconProps {
  iconName: string;
  iconColor?: string;
  iconSize?: number;
  title?: string;
  text?: string;
  iconCustomStyles?: StyleProp<TextStyle>;
  iconContainerCustomStyles?: StyleProp<ViewStyle>;
  titleCustomStyles?: StyleProp<TextStyle>;
  textCustomStyles?: StyleProp<TextStyle>;
  textSectionCustomStyles?: StyleProp<ViewStyle>;
  containerCustomStyles?: StyleProp<ViewStyle>;
}

/** What the rider should know before they go on, beside a large icon. */
export function InfoCardWithIcon({
  iconName,
  iconColor,
  iconSize,
  title,
  text,
  ...custom
}: InfoCardWithIconProps) {
  const { GRAY_1000, SUCCESS } = Colors.colors;
  return (
    <View style={[styles.card, custom.containerCustomStyles]}>
      <View style={[styles.box, { backgroundColor: SUCCESS }, custom.iconContainerCustomStyles]}>
        <Icon
          name={iconName}
          size={iconSize}
          color={iconColor ?? buttonInk(SUCCESS)}
          style={custom.iconCustomStyles}
        />
      </View>
      <View style={[styles.texts, custom.textSectionCustomStyles]}>
        <TextComponent style={[styles.text, { color: ink() }, custom.titleCustomStyles]}>
          {title}
        </TextComponent>
        <TextComponent style={[styles.text, { color: ink(GRAY_1000) }, custom.textCustomStyles]}>
          {text}
        </TextComponent>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The card grows with long texts.
  card: { minHeight: 60, marginTop: 10, flexDirection: 'row', alignItems: 'center' },
  box: { width: 60, height: 60, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, paddingStart: 8, justifyContent: 'center' },
  text: { fontSize: 14, fontWeight: '500' },
});
