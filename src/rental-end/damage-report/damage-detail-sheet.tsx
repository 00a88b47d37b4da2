/*
 * Shows the damages of one vehicle part in a bottom sheet, with arrows to step through them and a
 * carousel for the photos of the one on display. Two positions are kept apart: the sheet holds the
 * damage, and Photos holds the photo. Stepping to another damage remounts Photos, which puts its
 * position back to zero. A tapped thumbnail only scrolls the carousel, and the carousel reports
 * the new position back.
 */
import { type Ref, useRef, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import {
  BottomSheet,
  type BottomSheetRef,
  BottomSheetScrollView,
  BottomSheetTitle,
} from '#/components/bottom-sheet';
import {
  Carousel,
  type CarouselHandle,
  IconButton,
  Image,
  PressableWithScale,
  StyleSheet,
  Text,
  useStyles,
} from '#/design';
import type { Damage } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';

interface Props {
  damages: Damage[];
  partName: string;
  closeModal(): void;
  ref?: Ref<BottomSheetRef>;
}

/** The damages of one part, one at a time, with their photos. */
export function DamageDetailSheet({ damages, partName, closeModal, ref }: Props) {
  const styles = useStyles(sheet);
  // The sheet grows with its content up to 85 % of this height, which is 680 in a window 800 high.
  // Longer content scrolls.
  const { height } = useWindowDimensions();
  const [index, setIndex] = useState(0);
  const total = damages.length;
  // With an empty list, or an index past the end of a list that has become shorter, there is no
  // entry. The sheet then shows its placeholder instead of failing.
  const files = damages[index]?.files ?? [];
  // The names stand for the previous and the next damage in both layout directions. Only the icons
  // are swapped for right-to-left, so the handlers and labels below needn't know the direction.
  const [back, forward] = isRtlSet()
    ? (['ArrowsRightLong', 'ArrowsLeftLong'] as const)
    : (['ArrowsLeftLong', 'ArrowsRightLong'] as const);
  // The index counts from 0 and the rider from 1. The arrows' labels name the damage they lead to:
  // at index 1 of 3 the title says 2, the back arrow 1 and the forward arrow 3.
  const title =
    total > 1
      ? strings('DamageReport.damageOf', { current: index + 1, total })
      : strings('DamageReport.damageDetails');
  // Both arrows are disabled at their end of the list, which keeps the index between 0 and total -
  // 1. A file without a download link still takes its place among the photos, so that the count in
  // the heading agrees with the numbers of the photos and thumbnails.
  return (
    <BottomSheet
      ref={ref}
      enablePanDownToClose
      enableDynamicSizing
      maxDynamicContentSize={height * 0.85}
      onClose={closeModal}
    >
      <BottomSheetScrollView>
        <View style={styles.content}>
          <View style={styles.header}>
            {total > 1 && (
              <>
                <IconButton
                  icon={back}
                  size="large"
                  variant="secondary"
                  accessibilityLabel={strings('DamageReport.damageOf', { current: index, total })}
                  disabled={index === 0}
                  onPress={() => setIndex(index - 1)}
                />
                <IconButton
                  icon={forward}
                  size="large"
                  variant="secondary"
                  accessibilityLabel={strings('DamageReport.damageOf', { current: index + 2, total })}
                  disabled={index === total - 1}
                  onPress={() => setIndex(index + 1)}
                />
              </>
            )}
            <View style={styles.titles}>
              <BottomSheetTitle variant="label.large">{title}</BottomSheetTitle>
              {total > 1 && (
                <Text variant="paragraph.small" color="text.sub">
                  {strings('DamageReport.multipleDamages')}
                </Text>
              )}
            </View>
          </View>
          <View>
            <Text variant="paragraph.small" color="text.sub">
              {strings('DamageReport.location')}
            </Text>
            <Text variant="label.medium">{partName}</Text>
          </View>
          <View style={styles.photos}>
            <Text variant="paragraph.small" color="text.sub">
              {strings('DamageReport.photos', { count: files.length })}
            </Text>
            {files.length ? (
              // Each damage begins with its first photo.
              <Photos key={index} uris={files.map(({ downloadLink }) => downloadLink ?? '')} />
            ) : (
              <View style={[styles.photo, styles.none]}>
                <Text color="text.sub">{strings('DamageReport.noImageAvailable')}</Text>
              </View>
            )}
          </View>
        </View>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}

/**
 * Carousel and strip are built from the same list in the same order, so a thumbnail's index is
 * also the one to scroll to.
 */
function Photos({ uris }: { uris: string[] }) {
  const styles = useStyles(sheet);
  // The handle is null until the carousel is mounted, hence the optional call when a thumbnail is
  // tapped.
  const carousel = useRef<CarouselHandle>(null);
  // Changed only by the carousel's onIndexChange, so a swipe and a tapped thumbnail move the mark
  // in the strip in the same way.
  const [current, setCurrent] = useState(0);
  // Used for the large image and its thumbnail, so that a screen reader hears the same number for
  // both: index 0 of 3 gives current 1 and total 3.
  const label = (index: number, total: number) =>
    strings('DamageReport.photoOf', { current: index + 1, total });
  return (
    <>
      <Carousel
        ref={carousel}
        images={uris.map((uri) => ({ uri }))}
        resizeMode="contain"
        getImageAccessibilityLabel={label}
        onIndexChange={setCurrent}
        style={styles.photo}
      />
      {uris.length > 1 && (
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
          {uris.map((uri, index) => (
            <PressableWithScale
              // biome-ignore lint/suspicious/noArrayIndexKey: the same photo may stand there twice
              key={index}
              accessibilityRole="button"
              accessibilityLabel={label(index, uris.length)}
              accessibilityState={{ selected: index === current }}
              onPress={() => carousel.current?.scrollToIndex(index)}
              style={[styles.thumbnail, index === current && styles.current]}
            >
              <Image source={{ uri }} loaderSize={20} style={styles.whole} />
            </PressableWithScale>
          ))}
        </ScrollView>
      )}
    </>
  );
}

/**
 * The bottom inset is added to the padding to keep the last row clear of the system's own area.
 * The placeholder shares the photo's height of 248, so the sheet keeps its size when stepping
 * between damages with and without photos. A thumbnail has its border at all times, and being
 * current changes only the colour, so nothing shifts.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }, { insets }) => ({
  content: { gap: spacing['4'], padding: spacing['4'], paddingBottom: insets.bottom + spacing['6'] },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  titles: { flex: 1 },
  photos: { gap: spacing['2'] },
  photo: { height: 248, aspectRatio: undefined, borderRadius: borderRadius.md },
  none: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.bg.weak },
  strip: { gap: spacing['2'] },
  thumbnail: {
    width: 64,
    height: 64,
    overflow: 'hidden',
    borderWidth: 2,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.xs,
  },
  current: { borderColor: colors.text.strong },
  whole: { flex: 1 },
}));
