import { View } from 'react-native';
import { useBackButton } from '#/components/use-back-button';
import { StyleSheet, Text, useStyles } from '#/design';
import { setError } from '#/foundation/actions/error';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import type { Rental } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { setMultipleRentalProcess } from '#/rental/actions';
import { takePhoto, takePhotoFail } from '../after-ride';
import { PhotoCamera } from './photo-camera';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** The ride to end, by its id or as a whole; the rider's current one without either. */
    TakePhoto: { rentalId?: number; rental?: Rental } | undefined;
  }
}

export const TakePhotoTestID = createTestIDFactory('take-photo', { shutterButton: 'shutter-button' });

export const takePhotoNavigationOptions = { headerShown: false, gestureEnabled: false };

/**
 * Takes the photo of how the vehicle was left. The ride ends as soon as the photo has arrived; who leaves the
 * screen rides on.
 */
export function TakePhoto() {
  const { rental, rentalId } = useRoute('TakePhoto').params ?? {};
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isSending = useAppSelector(({ verification }) => verification.takePhoto.inProgress);

  const leave = () => {
    navigation.goBack();
    dispatch(setMultipleRentalProcess(false, null, ''));
  };
  useBackButton(leave);

  return (
    <PhotoCamera
      isSending={isSending}
      onPhoto={(uri) =>
        dispatch(
          takePhoto({ photoName: 'parking.jpg', type: 'image/jpg', uri, selectedRental: rental, rentalId }),
        )
      }
      onFailure={(error) => dispatch(setError({ error, action: takePhotoFail }))}
      onClose={leave}
      shutterTestID={TakePhotoTestID.shutterButton}
    >
      <View style={styles.card}>
        <Text accessibilityRole="header" variant="label.medium" textAlign="center">
          {strings('Camera.parking')}
        </Text>
        <Text variant="paragraph.small" color="text.sub" textAlign="center">
          {strings('Camera.snapPhoto')}
        </Text>
      </View>
    </PhotoCamera>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }, { insets }) => ({
  card: {
    position: 'absolute',
    top: insets.top + 64,
    start: '5%',
    end: '5%',
    gap: spacing['1'],
    padding: spacing['4'],
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.white,
  },
}));
