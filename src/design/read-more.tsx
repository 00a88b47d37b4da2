/*
 * Shows a text folded to a few lines, with a label below that unfolds and folds it. The text is
 * rendered twice: an invisible copy without a line limit reports its height and lines, and from
 * these come the folded height and whether there is anything to fold. The visible copy sits in a
 * clipping view whose height follows `progress`. A press changes `expanded` at once, while
 * `clamped`, which cuts the lines, follows the animation.
 */
import { type Ref, useState } from 'react';
import { type Text as NativeText, type StyleProp, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { observeTextLayout, type TextLayout } from '#/platform/text-layout';
import { useTranslations } from './kit-texts';
import { PressableWithScale } from './pressables';
import { StyleSheet, useStyles } from './style-sheet';
import { Text, type TextProps } from './text';

interface Props extends TextProps {
  readMoreLabel?: string;
  readLessLabel?: string;
  defaultExpanded?: boolean;
  /**
   * Called on the press itself, before the height has begun to move.
   */
  onChange?(expanded: boolean): void;
  duration?: number;
  toggleTextProps?: TextProps;
  containerStyle?: StyleProp<ViewStyle>;
  ref?: Ref<NativeText>;
}

/** Height of the text when it ends after so many lines; undefined when it has no more than those. */
export function getCollapsedHeight({ height, lines }: TextLayout, numberOfLines: number) {
  // With a limit of 3 and five lines of 20 in a height of 110, the third line ends at 60 and the
  // last at 100, so the result is 110 - 40 = 70: what the height holds besides the lines is kept.
  const lastShown = lines[numberOfLines - 1];
  const last = lines.at(-1);
  // With fewer lines than the limit `lastShown` is missing, with just as many it is the last line
  // itself. Before the first measurement the height is 0.
  if (height <= 0 || !lastShown || !last || last === lastShown) return undefined;
  return height - (last.y + last.height - (lastShown.y + lastShown.height));
}

/** A long text of which the rider first sees a few lines. */
export function ReadMore({
  children,
  numberOfLines = 3,
  readMoreLabel,
  readLessLabel,
  defaultExpanded = false,
  onChange,
  duration = 200,
  toggleTextProps,
  containerStyle,
  ref,
  testID,
  onLayout,
  onTextLayout,
  ...textProps
}: Props) {
  const styles = useStyles(sheet);
  const { readMore, readLess } = useTranslations();
  const [expanded, setExpanded] = useState(defaultExpanded);
  // Whether lines beyond the limit are cut off. They are only after the text has folded, and no longer when
  // it begins to unfold.
  const [clamped, setClamped] = useState(!defaultExpanded);
  // 0 is folded, 1 is unfolded. `defaultExpanded` counts for the first render only.
  const progress = useSharedValue(defaultExpanded ? 1 : 0);

  const [layout, setLayout] = useState<TextLayout>({ height: 0, lines: [] });
  const fullHeight = layout.height;
  const collapsedHeight = getCollapsedHeight(layout, numberOfLines);
  const isTruncatable = collapsedHeight !== undefined;
  const folded = useAnimatedStyle(() => {
    // Until the text is measured the view takes its natural height, which the line limit keeps low
    // while folded.
    if (!fullHeight) return {};
    // A text that is short enough stays at its full height, whatever `progress` is.
    const least = collapsedHeight ?? fullHeight;
    return { height: least + progress.value * (fullHeight - least) };
  });

  const toggle = () => {
    const next = !expanded;
    // The hidden lines must be back before the view grows, or it would uncover an empty space.
    if (next) setClamped(false);
    setExpanded(next);
    onChange?.(next);
    progress.value = withTiming(next ? 1 : 0, { duration }, (finished) => {
      'worklet';
      // A press during folding interrupts this animation, so `finished` is false and the lines of
      // the text that unfolds again stay uncut. The callback runs on the UI thread, hence the way
      // back to React.
      if (finished && !next) scheduleOnRN(setClamped, true);
    });
  };

  return (
    <View style={containerStyle}>
      <View aria-hidden style={styles.measured}>
        <Text
          {...textProps}
          {...observeTextLayout((change) => setLayout((known) => ({ ...known, ...change })))}
        >
          {children}
        </Text>
      </View>
      <PressableWithScale
        accessible={isTruncatable}
        accessibilityRole={isTruncatable ? 'button' : undefined}
        accessibilityState={isTruncatable ? { expanded } : undefined}
        disabled={!isTruncatable}
        onPress={toggle}
        activeScale={0.98}
        activeOpacity={1}
      >
        <Animated.View style={[styles.clipped, folded]}>
          <Text
            {...textProps}
            ref={ref}
            testID={testID}
            onLayout={onLayout}
            onTextLayout={onTextLayout}
            numberOfLines={clamped ? numberOfLines : undefined}
            style={[textProps.style, !clamped && fullHeight > 0 && { minHeight: fullHeight }]}
          >
            {children}
          </Text>
        </Animated.View>
        {isTruncatable && (
          <Text
            variant={textProps.variant}
            color="brand.base"
            fontWeight="medium"
            {...toggleTextProps}
            style={[styles.toggle, toggleTextProps?.style]}
          >
            {expanded ? (readLessLabel ?? readLess) : (readMoreLabel ?? readMore)}
          </Text>
        )}
      </PressableWithScale>
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  measured: { position: 'absolute', top: 0, left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
  clipped: { overflow: 'hidden' },
  toggle: { marginTop: spacing['1'] },
}));
