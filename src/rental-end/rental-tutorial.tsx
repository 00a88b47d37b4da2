/*
 * Shows an operator's slides one at a time, with a back arrow, an optional call to support, dots
 * for the progress and a round button that leads on. The slide index drives all of it: forward
 * raises it until the last slide, where the tutorial is remembered if wanted, the holder is closed
 * and the interrupted step goes on. Back lowers the index, and on the first slide closes without
 * going on. SlideImage measures each picture on its own, apart from that flow.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, Text, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectSupportMethods } from '#/backend/auth/selectors';
import { createCustomSlidesList, dismissTutorial } from '#/backend/tutorials';
import { Icon } from '#/components/icon-font';
import { CheckBox, ScrollHintView } from '#/components/legacy';
import { buttonInk, ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { captureException } from '#/foundation/crash-reports';
import type { CustomTutorial } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { fontFamilies } from '#/foundation/texts/text-styles';
import { strings } from '#/foundation/texts/translations';
import { slidesOf } from '#/onboarding/tutorial/slides';
import { openLink } from '#/platform/links';

export const RentalTutorialTestID = createTestIDFactory('rental-tutorial', { nextButton: 'next-button' });

/**
 * The tutorial sheet fills this from its route parameters. Without a callback, the last slide just
 * closes.
 */
export interface RentalTutorialData {
  tutorial: CustomTutorial;
  /** Goes on with the step that the tutorial has interrupted. */
  callbackFunction?(): void;
}

interface RentalTutorialContentProps {
  rentalTutorialData: RentalTutorialData;
  /** Closes whatever holds the slides. */
  onClose(): void;
}

/** What the operator wants riders to know before they reserve, start or end a ride with such a vehicle. */
export function RentalTutorialContent({ rentalTutorialData, onClose }: RentalTutorialContentProps) {
  const { tutorial, callbackFunction } = rentalTutorialData;
  // A missing or empty list gives no slides; then slide is undefined, and neither a slide nor the
  // dots are drawn.
  const slides = tutorial.slides?.length ? slidesOf(createCustomSlidesList(tutorial.slides)) : [];
  // Stays between 0 and the last position: goOn raises it only before the last slide, and the back
  // button closes at 0 instead of lowering it.
  const [index, setIndex] = useState(0);
  // Kept here and not within the slide, whose view is keyed by the index and mounted anew at each
  // change. So a tick outlasts a look back at earlier slides.
  const [isChecked, setIsChecked] = useState(false);
  // A ref, because a second tap can come while the dismissal is still being stored. It must see
  // the change at once, and no render happens in between.
  const hasEnded = useRef(false);
  // Follows the window when it changes size, for instance on rotation. A window 800 high gives the
  // slides 640.
  const { height } = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  const { phone } = useAppSelector(selectSupportMethods);
  const slide = slides[index];
  // With two slides this is true at index 1. With none it compares 0 to -1 and stays false.
  const isLast = index === slides.length - 1;
  const { BLACK_500, PRIMARY } = Colors.colors;
  const fonts = fontFamilies(Colors.colors);
  // In a right-to-left layout the arrows swap, so that back still points to where the text begins.
  const [back, forward] = isRtlSet()
    ? ['arrows-right-long', 'arrows-left-long']
    : ['arrows-left-long', 'arrows-right-long'];

  // Moves one slide forward or, on the last one, ends the tutorial. The index is that of the
  // current render, so two taps before the next render move on by one slide, not two.
  const goOn = async () => {
    if (!slide || hasEnded.current) return;
    if (!isLast) return setIndex(index + 1);
    // Set before the await below; set after it, a second tap during the storing would close and go
    // on twice.
    hasEnded.current = true;
    // A failure to store this must not keep the rider from the vehicle.
    if (isChecked || tutorial.singleView) await dismissTutorial(tutorial.id).catch(captureException);
    // Closing comes before going on. In the tutorial sheet onClose is goBack, which after the
    // callback could take away a screen that the callback has just opened.
    onClose();
    callbackFunction?.();
  };
  // The button for this is drawn only when there is a phone number. If the link can't be opened,
  // the error is reported and the tutorial stays as it is.
  const callSupport = () =>
    openLink(`tel:${phone}`).catch((error) => captureException(error, strings('Profile.phoneError')));

  return (
    <View style={{ height: height * HEIGHT }}>
      <View style={styles.header}>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('Map.back')}
          onPress={() => (index ? setIndex(index - 1) : onClose())}
          style={styles.control}
        >
          <Icon name={back} size={30} color={ink()} />
        </TouchableOpacity>
        {tutorial.customerSupport && phone ? (
          <TouchableOpacity
            accessibilityRole="button"
            accessibilityLabel={strings('Profile.callSupport')}
            onPress={callSupport}
            style={styles.control}
          >
            <Icon name="phone-fill" size={24} color={ink()} />
          </TouchableOpacity>
        ) : null}
      </View>
      {slide && (
        <View key={index} style={[styles.slide, { marginBottom: bottom + NEXT + 2 * EDGE }]}>
          <SlideImage uri={tutorial.slides[index]?.image} />
          {slide.title ? (
            <Text role="heading" style={[fonts.title, styles.title, { color: ink() }]}>
              {slide.title}
            </Text>
          ) : null}
          <ScrollHintView containerStyle={styles.description}>
            <Text style={[fonts.text, styles.text, { color: ink() }]}>{slide.description}</Text>
          </ScrollHintView>
          {isLast && tutorial.doNotShowAgain && (
            <CheckBox
              isChecked={isChecked}
              onChange={() => setIsChecked(!isChecked)}
              customContainerStyles={styles.checkBox}
            >
              <Text style={[fonts.text, styles.checkBoxText, { color: ink() }]}>
                {strings('Tutorial.dontShowAgain')}
              </Text>
            </CheckBox>
          )}
        </View>
      )}
      <View style={[styles.foot, { bottom: bottom + EDGE }]}>
        {slides.length > 1 && (
          <View
            accessible
            role="progressbar"
            aria-label={strings('Tutorial.header')}
            aria-valuetext={`${index + 1}/${slides.length}`}
            style={styles.dots}
          >
            {slides.map((_, position) => (
              <View
                // biome-ignore lint/suspicious/noArrayIndexKey: a dot is nothing but its place
                key={position}
                style={[
                  styles.dot,
                  { backgroundColor: BLACK_500 },
                  position === index && { width: 2 * DOT, backgroundColor: PRIMARY },
                ]}
              />
            ))}
          </View>
        )}
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('Login.next')}
          onPress={goOn}
          style={[styles.next, { backgroundColor: PRIMARY }]}
          testID={RentalTutorialTestID.nextButton}
        >
          <Icon name={forward} size={26} color={buttonInk(PRIMARY)} />
        </TouchableOpacity>
      </View>
    </View>
  );
}

/** The slide's picture, as large as the operator made it, up to a limit. */
function SlideImage({ uri }: { uri?: string }) {
  // A square of 96 holds the place until the real size is known, and stays if the measuring fails.
  const [size, setSize] = useState({ width: 96, height: 96 });
  useEffect(() => {
    if (!uri) return;
    // Cleared by the cleanup below, so that a size which arrives after the slide has changed or
    // closed is ignored.
    let isShown = true;
    // Each side is capped by itself. A picture of 400 by 100 gets a box of 200 by 100, and
    // resizeMode contain then draws it undistorted at 200 by 50.
    Image.getSize(
      uri,
      (width, height) => isShown && setSize({ width: Math.min(width, 200), height: Math.min(height, 200) }),
      () => {},
    );
    return () => {
      isShown = false;
    };
  }, [uri]);
  // The measured size comes after the fixed style. The fixed style lets the picture shrink when a
  // slide is short of room.
  return uri ? <Image source={{ uri }} resizeMode="contain" style={[styles.image, size]} /> : null;
}

/** The part of the screen's height that the slides take. */
const HEIGHT = 0.8;
/**
 * The foot's distance from the edges. A slide ends 56 + 2 * 16 = 88 above the bottom inset and the
 * foot reaches up to 72, which leaves 16 between them.
 */
const EDGE = 16;
/**
 * Diameter of the round button and height of the foot. The dots are padded by it on both sides,
 * which keeps them centred and clear of the button.
 */
const NEXT = 56;
/**
 * A dot's diameter and the gap between two dots. The current one is drawn twice as wide, 16, and
 * in the primary colour.
 */
const DOT = 8;

/**
 * Runs when the module loads, so the constants it uses have to be declared above it. The foot and
 * its button are placed by start and end, which mirrors them in a right-to-left layout.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', justifyContent: 'space-between', padding: 8 },
  control: { minWidth: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  slide: { flex: 1, alignItems: 'center', paddingHorizontal: 24 },
  image: { maxHeight: 300, flexShrink: 1, marginBottom: 16 },
  title: {
    fontSize: 22,
    lineHeight: 28,
    marginBottom: 12,
    textAlign: 'center',
  },
  description: { flexShrink: 1, flexBasis: 'auto', minHeight: 80, alignSelf: 'stretch' },
  text: { fontSize: 16, lineHeight: 24, textAlign: 'center' },
  checkBox: { gap: 10, minHeight: 44, marginTop: 8 },
  checkBoxText: { flexShrink: 1, fontSize: 14 },
  foot: {
    position: 'absolute',
    start: EDGE,
    end: EDGE,
    height: NEXT,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dots: { flexDirection: 'row', gap: DOT, paddingHorizontal: NEXT },
  dot: { width: DOT, height: DOT, borderRadius: DOT / 2 },
  next: {
    position: 'absolute',
    end: 0,
    width: NEXT,
    height: NEXT,
    borderRadius: NEXT / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
