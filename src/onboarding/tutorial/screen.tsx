import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useRef } from 'react';
import { StyleSheet } from 'react-native';
import { selectTutorialSettings } from '#/backend/auth/selectors';
import { persistTutorialSeenForUser, type TutorialParams } from '#/backend/tutorials';
import { ScreenSafeArea } from '#/components/legacy';
import { CloseControl } from '#/components/legacy/header';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { AppsFlyerEventNames } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { announce } from '#/platform/accessibility';
import { removeScreen } from '../remove-screen';
import { SlideItem } from './slide-item';
import { slidesOf } from './slides';
import { TutorialSwiper } from './swiper';
import { TutorialTestID } from './test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    Tutorial: TutorialParams | undefined;
  }
}

interface TutorialProps {
  route?: { params?: TutorialParams };
  /** Closes the introduction within another view, which stays where it is at the end. */
  onClose?(): void;
}

/** Introduces the rider to the service, in the operator's words or the app's own. */
export function Tutorial({ route, onClose }: TutorialProps) {
  const {
    customTutorialSlides,
    customTutorialId,
    customTutorialSingleView,
    customTutorialDoNotShowAgain,
    customFunction,
  } = route?.params ?? {};
  const navigation = useAppNavigation();
  const { mandatory } = useAppSelector(selectTutorialSettings);

  const leave = () => {
    if (onClose) return onClose();
    if (!customFunction) return navigation.navigate('Map');
    try {
      customFunction();
    } finally {
      // What follows may have opened a screen of its own on top of this one.
      removeScreen(navigation);
    }
  };
  const hasEnded = useRef(false);
  const end = async (isSkippedForever: boolean) => {
    // A second press would start what follows, such as a rental, once more.
    if (hasEnded.current) return;
    hasEnded.current = true;
    AppsFlyerService.logEvent(AppsFlyerEventNames.TUTORIAL_COMPLETION);
    if (isSkippedForever && customTutorialId !== undefined) {
      await persistTutorialSeenForUser(customTutorialId).catch(captureException);
    }
    leave();
  };

  return (
    <ScreenSafeArea
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={TutorialTestID.screen}
    >
      <TutorialSwiper
        data={slidesOf(customTutorialSlides)}
        renderItem={({ image, ...texts }) => <SlideItem {...texts} imageSource={image} />}
        keyExtractor={({ title }, position) => `${title}${position}`}
        onShow={({ title, description }) => announce(`${title}\n${description}`)}
        onDone={end}
        onSkip={() => end(false)}
        showSkipButton={!mandatory}
        showSkipForeverCheckbox={
          customTutorialId !== undefined &&
          customTutorialSingleView === false &&
          customTutorialDoNotShowAgain === true
        }
      />
    </ScreenSafeArea>
  );
}

export const tutorialNavigationOptions = ({
  navigation,
  route,
}: ScreenProps<TutorialParams>): NativeStackNavigationOptions => ({
  headerTransparent: true,
  headerStyle: { backgroundColor: 'transparent' },
  headerLeft: () => null,
  headerRight: () =>
    !route.params?.hideCloseButton && (
      <CloseControl onPress={() => navigation.navigate('Map')} testID={TutorialTestID.closeButton} />
    ),
  gestureEnabled: false,
});

const styles = StyleSheet.create({ screen: { flex: 1, paddingVertical: 30 } });
