import type { ReactNode } from 'react';
import { View } from 'react-native';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { Figure } from './figure';
import { Icon } from './icon';
import type { IconName } from './icons/paths';
import { PressableWithRipple } from './pressables';
import { Skeleton } from './skeleton';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';

export interface ListRowProps {
  title: string;
  description?: string;
  icon?: IconName;
  /** A photo, a radio or a payment brand in the icon's place. */
  LeftElement?: ReactNode;
  /** A price, a distance or a time. It is never cut off. */
  value?: string;
  /**
   * What stands at the row's end, after the value: a toggle, a chip, or null for nothing. Unless said, a row
   * that leads on shows an arrow.
   */
  RightElement?: ReactNode;
  onPress?(): void;
  disabled?: boolean;
  /** Whether this is the chosen row; only for lists in which the rider chooses one. */
  isChosen?: boolean;
  /** Marks a row that ends or deletes something. */
  isCritical?: boolean;
  testID?: string;
}

/** One line of a list, a menu or a choice. */
export function ListRow({
  title,
  description,
  icon,
  LeftElement,
  value,
  RightElement,
  onPress,
  disabled = false,
  isChosen,
  isCritical = false,
  testID,
}: ListRowProps) {
  const styles = useStyles(sheet);
  const color = isCritical ? 'state.error.base' : 'text.strong';
  const content = (
    <>
      {LeftElement ?? (icon && <Icon name={icon} size="6" color={isCritical ? color : 'icon.sub'} />)}
      <View style={styles.texts}>
        <Text variant="label.medium" color={color}>
          {title}
        </Text>
        {description ? (
          <Text variant="paragraph.small" color="text.sub">
            {description}
          </Text>
        ) : null}
      </View>
      {value ? <Figure value={value} /> : null}
      {RightElement === undefined && onPress ? (
        <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" color="icon.soft" />
      ) : (
        RightElement
      )}
    </>
  );
  if (!onPress) {
    return (
      <View aria-disabled={disabled} style={[styles.row, disabled && styles.faded]} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <PressableWithRipple
      accessibilityRole={isChosen === undefined ? 'button' : 'radio'}
      aria-checked={isChosen}
      accessibilityLabel={[title, description, value].filter(Boolean).join(', ')}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.faded]}
      testID={testID}
    >
      {content}
    </PressableWithRipple>
  );
}

/** A list on its way, in the shape that it will have. */
export function SkeletonRows({ count = 3, hasIcons = true }: { count?: number; hasIcons?: boolean }) {
  const styles = useStyles(sheet);
  return (
    <Skeleton>
      {[...Array(count).keys()].map((row) => (
        <View key={row} style={styles.row}>
          {hasIcons && <Skeleton.Circle size={24} />}
          <View style={styles.texts}>
            <Skeleton.Text variant="label.medium" width="55%" />
            <Skeleton.Text variant="paragraph.small" width="80%" />
          </View>
        </View>
      ))}
    </Skeleton>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    minHeight: spacing['14'],
    paddingVertical: spacing['3'],
    paddingHorizontal: spacing['4'],
  },
  texts: { flex: 1 },
  faded: { opacity: 0.5 },
}));
