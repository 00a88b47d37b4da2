/*
 * Takes a photo with the camera, hands it to the store and stays open until the upload has ended.
 * The screen doesn't close itself on success: the workflow behind `takePhotoDamage` leaves it once
 * the photo is stored. A failed upload therefore shows as a screen that is still open though
 * nothing is being sent, and then the same photo can be sent again.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useBackButton } from '#/components/use-back-button';
import { Button, StyleSheet, Text, useStyles } from '#/design';
import { setError } from '#/foundation/actions/error';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { setImagesUri, takePhotoDamage, takePhotoDamageFail } from '../damage';
import { PhotoCamera } from '../photos/photo-camera';

export const DamageTakePhotoTestID = createTestIDFactory('damage-take-photo', {
  shutterButton: 'shutter-button',
  retryButton: 'retry-button',
});

export const damageTakePhotoNavigationOptions = { title: 'TakePhoto', headerShown: false };

/** One photo for the report that is being written. The camera closes once it has arrived. */
export function DamageTakePhoto() {
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const isSending = useAppSelector(({ damage }) => damage.takePhotoDamage.inProgress);
  // The last photo handed over, kept for another try. It is undefined until the first shot, which
  // keeps the failure message away while the rider is still aiming.
  const [sent, setSent] = useState<string>();
  const goBack = () => navigation.goBack();
  useBackButton(goBack);

  // Serves the first try and each retry. A failed upload takes its photo out of the report's
  // images again, so `setImagesUri` has to run anew every time and not just after the shutter.
  const send = (uri: string) => {
    setSent(uri);
    dispatch(setImagesUri(uri));
    dispatch(takePhotoDamage({ photoName: 'damage.jpg', type: 'image/jpg', uri }));
  };

  return (
    <PhotoCamera
      isSending={isSending}
      onPhoto={send}
      onFailure={(error) => dispatch(setError({ error, action: takePhotoDamageFail }))}
      onClose={goBack}
      shutterTestID={DamageTakePhotoTestID.shutterButton}
    >
      {sent && !isSending && (
        <View accessibilityRole="alert" style={styles.failure}>
          <Text variant="label.small">{strings('VehicleConditionCapture.uploadFailed')}</Text>
          <Button
            title={strings('TermsAcceptance.tryAgain')}
            size="medium"
            onPress={() => send(sent)}
            testID={DamageTakePhotoTestID.retryButton}
          />
        </View>
      )}
    </PhotoCamera>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }, { insets }) => ({
  failure: {
    position: 'absolute',
    top: insets.top + 64,
    start: spacing['5'],
    end: spacing['5'],
    gap: spacing['3'],
    padding: spacing['4'],
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.white,
  },
}));
