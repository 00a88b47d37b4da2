/*
 * Shows a fixed row of instruction slides for the charging card and cable, and goes on to the
 * charging process in its finish state once the rider is done. Each slide entry drives both what
 * is drawn and what is announced, through the same text lookup, so the two can't drift apart. The
 * ride's id is only passed through, from the route to the next screen.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Instruction } from '#/bookings/pick-up/instruction';
import { ScreenSafeArea } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { BOOKING_CHARGING_PROCESS_STATES } from '#/foundation/constants';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { TutorialSwiper } from '#/onboarding/tutorial/swiper';
import { announce } from '#/platform/accessibility';

declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingChargingScreens: { rentalId?: number } | undefined;
  }
}

export const bookingChargingScreensNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    back: { onPress: () => navigation.goBack() },
    close: { onPress: () => navigation.navigate('Map') },
  });

/**
 * The texts key selects the translations and is also the swiper's list key, so it has to stay
 * unique, while an icon may repeat. The const assertion keeps the keys literal, which lets the
 * translation keys built from them be literal too.
 */
const slides = [
  { icon: 'credit-card', texts: 'takeOutChargingCard' },
  { icon: 'phone-charger', texts: 'chargingCable' },
  { icon: 'credit-card', texts: 'returnChargingCard' },
] as const;
type Slide = (typeof slides)[number];

const textsOf = ({ texts }: Slide) => ({
  title: strings(`Bookings.chargingProcess.${texts}.title`),
  description: strings(`Bookings.chargingProcess.${texts}.description`),
});

/** How the vehicle is plugged in, step by step. */
export function BookingChargingScreens() {
  // The route may be opened without params; rentalId is then undefined and is handed on like that.
  const { rentalId } = useRoute('BookingChargingScreens').params ?? {};
  const navigation = useAppNavigation();
  // Each slide takes the full window width, read by a hook so that it follows a rotation.
  const { width } = useWindowDimensions();
  return (
    <ScreenSafeArea style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <TutorialSwiper
        data={[...slides]}
        keyExtractor={({ texts }) => texts}
        renderItem={(slide) => (
          <View style={[styles.slide, { width }]}>
            <Instruction icon={slide.icon} {...textsOf(slide)} />
          </View>
        )}
        onShow={(slide) => announce(Object.values(textsOf(slide)).join('\n'))}
        onDone={() =>
          navigation.navigate('BookingChargingProcess', {
            state: BOOKING_CHARGING_PROCESS_STATES.FINISH,
            rentalId,
          })
        }
        showSkipButton={false}
      />
    </ScreenSafeArea>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  /** The slide leaves room for the bar with the button below. */
  slide: { flex: 1, paddingBottom: 70 },
});
