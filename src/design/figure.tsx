import { StyleSheet } from 'react-native';
import { Text, type TextProps } from './text';

interface Props extends Omit<TextProps, 'variant' | 'children' | 'numberOfLines'> {
  /** The number as `foundation/texts/prices` and its neighbours write it: "€0.29", "1.2 km", "12:04". */
  value: string;
  /** What the number counts: "/ min". */
  unit?: string;
  size?: keyof typeof variants;
}

const variants = {
  small: ['label.small', 'paragraph.xSmall'],
  medium: ['label.medium', 'paragraph.small'],
  large: ['title.h5', 'paragraph.small'],
  xLarge: ['title.h4', 'paragraph.medium'],
} as const;

/** A number that riders compare, such as a price or a distance. Its digits are of one width, so columns stand still. */
export function Figure({ value, unit, size = 'medium', style, ...props }: Props) {
  const [variant, unitVariant] = variants[size];
  return (
    <Text fontWeight="600" {...props} variant={variant} style={[styles.figure, style]}>
      {value}
      {unit ? (
        <Text variant={unitVariant} color="text.sub">
          {` ${unit}`}
        </Text>
      ) : null}
    </Text>
  );
}

const styles = StyleSheet.create({
  figure: { fontVariant: ['tabular-nums'], flexShrink: 0, maxWidth: '60%' },
});
