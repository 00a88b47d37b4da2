import { useEffect } from 'react';
import { useBackButton } from '#/components/use-back-button';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { PhotoCamera } from '../photos/photo-camera';
import { VEHICLE_CONDITION_STEPS, VehicleConditionCaptureTestID } from './steps';
import { useVehicleConditionUpload } from './upload';

/** Takes the photo of one corner. After the last one, all photos are sent and the ride ends. */
export function VehicleConditionCameraScreen() {
  const { rentalId, capturedPhotoUris = [] } = useRoute('VehicleConditionCameraScreen').params;
  const navigation = useAppNavigation();
  const { inProgress, upload } = useVehicleConditionUpload();

  const toMap = () => navigation.navigate('Map');
  const send = (uris: string[]): Promise<void> =>
    upload(uris, rentalId, {
      onSuccess: toMap,
      onError(message, reason) {
        showAlert({
          title: message,
          message: reason,
          buttons: [
            { text: strings('Alert.ok'), style: 'cancel', onPress: toMap },
            { text: strings('TermsAcceptance.tryAgain'), onPress: () => void send(uris) },
          ],
        });
      },
    });

  const keep = (uri: string) => {
    const uris = [...capturedPhotoUris, uri];
    if (uris.length < VEHICLE_CONDITION_STEPS.length) {
      navigation.navigate('VehicleConditionCaptureScreen', { rentalId, capturedPhotoUris: uris });
    } else {
      send(uris);
    }
  };
  // Photos that were taken for an earlier try only need to be sent.
  const isComplete = capturedPhotoUris.length === VEHICLE_CONDITION_STEPS.length;
  useEffect(() => {
    if (isComplete) void send(capturedPhotoUris);
  }, [isComplete]);

  // Nobody is held up by a dead line: the photos are kept for the ride's next end.
  const goBack = () => (inProgress || isComplete ? toMap() : navigation.goBack());
  useBackButton(goBack);

  return (
    <PhotoCamera
      isSending={inProgress}
      sendingText={strings('VehicleConditionCapture.uploading')}
      onPhoto={keep}
      onFailure={(error) => console.warn('Camera capture failed:', error)}
      onClose={goBack}
      shutterTestID={VehicleConditionCaptureTestID.shutterButton}
    />
  );
}
