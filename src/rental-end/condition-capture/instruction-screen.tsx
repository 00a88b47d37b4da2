/*
 * Tells the rider which corner to photograph next and opens the camera for it. The step isn't
 * stored: it follows from the number of photos in the route params, which go to the camera and
 * come back with one more. If photos for this ride's end are kept already, the screen draws
 * nothing and goes straight to the camera with them. Leaving after the first photo of an active
 * ride asks for confirmation first.
 */
import { useEffect, useState } from 'react';
import { Image, View } from 'react-native';
import { HeadedPage } from '#/components/layouts';
import { usePreventGoBack } from '#/components/use-confirmed-leaving';
import { Button, Icon, StyleSheet, Text, useStyles } from '#/design';
import { checkCameraPermission } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { keptPhotosOf } from './kept-photos';
import { VEHICLE_CONDITION_STEPS, VehicleConditionCaptureTestID } from './steps';

/** Tells which corner of the vehicle comes next. */
export function VehicleConditionCaptureScreen() {
  const { track } = useAnalytics();
  const { rentalId, capturedPhotoUris = [] } = useRoute('VehicleConditionCaptureScreen').params;
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  // False as well when the store doesn't know the ride. Leaving then goes through without a
  // question.
  const isRiding = useAppSelector(({ map }) =>
    map.allRentals.some(({ id, state }) => id === rentalId && state === 'ACTIVE'),
  );
  // The number of photos taken is the index of the next step: one photo gives 1, the second
  // corner. With all four taken, min(4, 3) stays at 3, so the lookup below still finds a step.
  const stepIndex = Math.min(capturedPhotoUris.length, VEHICLE_CONDITION_STEPS.length - 1);
  const step = VEHICLE_CONDITION_STEPS[stepIndex];

  const trackAbandoned = () =>
    track(AnalyticsEvent.ConditionCaptureAbandoned, { lastStep: step?.titleKey, stepIndex });
  // At the first step no photo would be lost, so nothing is asked there.
  usePreventGoBack({
    shouldPrevent: stepIndex > 0 && isRiding,
    exitConfirmation: {
      title: strings('VehicleConditionCapture.exitConfirmTitle'),
      message: strings('VehicleConditionCapture.exitConfirmMessage'),
      cancelText: strings('VehicleConditionCapture.exitConfirmNo'),
      confirmText: strings('VehicleConditionCapture.exitConfirmYes'),
    },
    onExitConfirmed: trackAbandoned,
  });

  // Read once, at the first render, so that photos kept later, while this screen is still mounted,
  // don't turn it blank.
  const [kept] = useState(() => keptPhotosOf(rentalId));
  useEffect(() => {
    if (kept) navigation.navigate('VehicleConditionCameraScreen', { rentalId, capturedPhotoUris: kept });
  }, []);

  // This return has to stay below all hooks, which React needs to run in the same order at each
  // render.
  if (!step || kept) return null;
  const close = () => {
    // From the second step on, the confirmation above tracks the exit. Tracking it here too would
    // count it twice.
    if (stepIndex === 0) trackAbandoned();
    navigation.popToTop();
  };
  // The photos so far go along as params, because the camera adds its own to that list and decides
  // by its length whether another corner follows.
  const openCamera = () =>
    dispatch(
      checkCameraPermission({
        routeName: 'VehicleConditionCameraScreen',
        params: { rentalId, capturedPhotoUris },
        returnToPreviousScreen: true,
      }),
    );
  return (
    <HeadedPage
      onClose={close}
      footer={
        <Button
          title={strings('VehicleConditionCapture.takePhoto')}
          renderLeftElement={({ textColor }) => <Icon name="Camera" color={textColor} />}
          onPress={openCamera}
          testID={VehicleConditionCaptureTestID.takePhotoButton}
        />
      }
    >
      <View
        accessible
        role="progressbar"
        aria-label={strings(step.titleKey)}
        aria-valuetext={`${stepIndex + 1} / ${VEHICLE_CONDITION_STEPS.length}`}
        style={styles.dots}
      >
        {VEHICLE_CONDITION_STEPS.map(({ titleKey }, index) => (
          <View
            key={titleKey}
            style={[styles.dot, index < stepIndex && styles.done, index === stepIndex && styles.current]}
          />
        ))}
      </View>
      <View style={styles.texts}>
        <Text accessibilityRole="header" variant="title.h5" fontWeight="700">
          {strings(step.titleKey)}
        </Text>
        <Text color="text.sub">{strings(step.subtitleKey)}</Text>
      </View>
      <View style={styles.picture}>
        <Image source={step.image} resizeMode="contain" style={styles.diagram} />
      </View>
    </HeadedPage>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  dots: { flexDirection: 'row', justifyContent: 'center', gap: spacing['2'] },
  dot: {
    width: 8,
    height: 8,
    borderRadius: borderRadius.round,
    backgroundColor: colors.stroke.sub,
  },
  done: { backgroundColor: colors.state.success.base },
  current: { width: 20, backgroundColor: colors.text.strong },
  texts: { gap: spacing['2'] },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  diagram: { width: 260, height: 223 },
}));
