/*
 * Draws a titled box for the summary, either as an accordion or as a plain frame that always
 * stands open. The accordion keeps the open state and shares it through its context, from which
 * the header takes what it needs to turn the arrow and to toggle on a press. Both forms use the
 * same frame and styles, so they differ only in the arrow and in answering a press.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, View, type ViewProps } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { Icon, Text, useThemedStyles } from '#/components/themed';
import { Accordion, useAccordionContext } from '#/design';
import { createWithTheme } from '#/design/theming/themed-styles';

interface Props extends ViewProps {
  title: string;
  /**
   * Read only when the box is collapsible; it then sets the accordion's first state and nothing
   * after that.
   */
  defaultOpen?: boolean;
  /**
   * Handed to the accordion, so a box that always stands open doesn't call it.
   */
  onToggleChange?(isOpen: boolean): void;
  /** Milliseconds. */
  animationDuration?: number;
  /**
   * Fades the box in both forms; the accordion is also told, so that its header can stop taking
   * presses.
   */
  disabled?: boolean;
  /** The box can be closed; otherwise it always stands open. */
  collapsible?: boolean;
}

/**
 * Has to be rendered inside an Accordion, since the open state, the toggle and the progress come
 * from its context.
 */
function Header({ title }: { title: string }) {
  const styles = useThemedStyles(stylesFn);
  const { expanded, disabled, toggle, progress } = useAccordionContext();
  // The angle follows the animation's progress rather than the expanded flag, so the arrow turns
  // along with the box: 0.5 gives 90 degrees, 1 gives 180.
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${progress.value * 180}deg` }] }));
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-expanded={expanded}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={toggle}
      style={({ pressed }) => [styles.header, pressed && styles.pressed]}
    >
      <Text style={styles.title}>{title}</Text>
      <Animated.View style={turned}>
        <Icon name="down-arrow" size="sm" />
      </Animated.View>
    </Pressable>
  );
}

/** A box with a title, in which the summary tells one thing. */
export function Collapsible({
  title,
  defaultOpen = false,
  onToggleChange,
  animationDuration = 200,
  disabled = false,
  collapsible = true,
  style,
  children,
  ...props
}: PropsWithChildren<Props>) {
  const styles = useThemedStyles(stylesFn);
  // The caller's style comes last and so wins over the box's own; the remaining view props, such
  // as a testID, reach the outer element in both forms.
  const frame = { ...props, style: [styles.box, disabled && styles.disabled, style] };
  // The title is written out here because Header can't be used without an accordion around it.
  if (!collapsible) {
    return (
      <View {...frame}>
        <View style={styles.header}>
          <Text accessibilityRole="header" style={styles.title}>
            {title}
          </Text>
        </View>
        <View style={styles.content}>{children}</View>
      </View>
    );
  }
  return (
    <Accordion
      {...frame}
      defaultExpanded={defaultOpen}
      onChange={onToggleChange}
      disabled={disabled}
      duration={animationDuration}
    >
      <Header title={title} />
      <Accordion.Content style={styles.content}>{children}</Accordion.Content>
    </Accordion>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => ({
  box: {
    borderWidth: 1,
    borderColor: colors.contextual.background[200],
    borderRadius: borderRadius.sm,
    backgroundColor: colors.contextual.background[0],
    overflow: 'hidden',
  },
  disabled: { opacity: 0.4 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    minHeight: 48,
    paddingHorizontal: spacing.md,
  },
  pressed: { opacity: 0.6 },
  title: { flex: 1, fontWeight: '700' },
  content: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
}));
