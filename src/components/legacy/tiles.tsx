import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { ink } from './ink';
import { cardShadow } from './shadows';
import { TextComponent } from './text';

/** A box with a shadow. Its owner gives it a colour. */
export const DefaultBox = ({
  containerStyles,
  children,
}: PropsWithChildren<{ containerStyles?: StyleProp<ViewStyle> }>) => (
  <View style={[styles.box, containerStyles]}>{children}</View>
);

interface IconTitleProps {
  value?: string | number;
  title?: string;
  /** Style of the number and of its meaning. */
  textStyles?: StyleProp<TextStyle>;
  containerStyles?: StyleProp<ViewStyle>;
}

/** A number with its icon above and its meaning below. */
export const IconTitle = ({
  children,
  value,
  title,
  textStyles,
  containerStyles,
}: PropsWithChildren<IconTitleProps>) => (
  <View accessible style={[styles.tile, containerStyles]}>
    {children}
    <TextComponent style={[styles.value, { color: ink() }, textStyles]}>{value}</TextComponent>
    <TextComponent style={[styles.title, { color: ink(Colors.colors.GRAY) }, textStyles]}>
      {title}
    </TextComponent>
  </View>
);

const styles = StyleSheet.create({
  box: { alignItems: 'center', borderRadius: 8, paddingHorizontal: 28, marginVertical: 16, ...cardShadow },
  tile: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  value: { fontSize: 20, lineHeight: 24, fontWeight: '500', textAlign: 'center', marginTop: 10 },
  title: { fontSize: 12, lineHeight: 14, fontWeight: '500', marginTop: 5 },
});
