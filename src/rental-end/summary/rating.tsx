/*
 * Draws five stars and, after a score from 1 to 4, the operator's tags as chips. It keeps no
 * state: the score and the chosen tags come in as props, and taps go back through the two
 * callbacks. Choosing 3 fills the first three stars and brings up the tags, while 5 hides them
 * again.
 */
import { View } from 'react-native';
import { Settings, useSettings } from '#/components/settings';
import { Chip, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

/**
 * The number of stars, and the score at which no tags are asked for. Summary has its own PERFECT
 * of 5, which has to match, or tags would be shown for a score whose event leaves them out.
 */
const MOST = 5;

/** A tag for what went wrong, in the operator's own words; some have a text in each language. */
const labelOf = (tag: string) => textOr(`FeedbackTags.${tag}`, tag) || tag;

interface Props {
  /** The stars from 1 to 5; 0 until the rider has chosen. */
  rating: number;
  /**
   * Gets the tapped star's value, 1 to 5; tapping the current star reports the same value again.
   */
  onRate(rating: number): void;
  /**
   * The operator's raw tags, not the translated labels.
   */
  selectedTags: readonly string[];
  onToggleTag(tag: string): void;
}

/** Asks how the ride was, and what could have been better unless it was perfect. */
export function Rating({ rating, onRate, selectedTags, onToggleTag }: Props) {
  const styles = useStyles(sheet);
  // A missing setting or a missing list counts as no tags, and the whole tag section is left out.
  const { tags = [] } = useSettings().getSetting(Settings.USER_FEEDBACK) ?? {};
  return (
    <View style={styles.area}>
      <Text variant="label.medium" textAlign="center">
        {strings('Summary.rate')}
      </Text>
      <View accessibilityRole="radiogroup" accessibilityLabel={strings('Summary.rate')} style={styles.stars}>
        {Array.from({ length: MOST }, (_, index) => index + 1).map((value) => (
          <PressableWithScale
            key={value}
            accessibilityRole="radio"
            accessibilityLabel={`${value} / ${MOST}`}
            aria-checked={value === rating}
            activeScale={0.9}
            onPress={() => onRate(value)}
            style={styles.star}
          >
            {value <= rating && <Icon name="Solid" size={STAR} color="#FEDB34" />}
            <Icon name="Line" size={STAR} color="icon.sub" style={styles.outline} />
          </PressableWithScale>
        ))}
      </View>
      {rating > 0 && rating < MOST && tags.length > 0 && (
        <>
          <Text variant="label.small" textAlign="center">
            {strings('Summary.tags')}
          </Text>
          <View style={styles.tags}>
            {tags.map((tag) => {
              // Compared by the raw tag, so the choice doesn't depend on the language shown.
              const isSelected = selectedTags.includes(tag);
              return (
                <Chip
                  key={tag}
                  label={labelOf(tag)}
                  color={isSelected ? 'primary' : 'secondary'}
                  variant={isSelected ? 'filled' : 'outlined'}
                  accessibilityState={{ selected: isSelected }}
                  onPress={() => onToggleTag(tag)}
                />
              );
            })}
          </View>
        </>
      )}
    </View>
  );
}

/**
 * Size of both icons in a star. The outline lies over the filled one, so the two must be equally
 * large.
 */
const STAR = 36;

const sheet = StyleSheet.create(({ spacing }) => ({
  area: { gap: spacing['3'], paddingVertical: spacing['5'], paddingHorizontal: spacing['4'] },
  stars: { flexDirection: 'row', justifyContent: 'center' },
  star: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center' },
  outline: { position: 'absolute' },
  tags: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: spacing['2'] },
}));
