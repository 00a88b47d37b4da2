import { StyleSheet, View } from 'react-native';
import { CameraCaptureScreen } from '#/components/camera-capture/screen';
import { Text, Title } from '#/components/legacy';
import { brandInk } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { toFailure } from '#/foundation/failure';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { uploadFile } from './state';

/** Takes a photo of the driving licence for the operator's own people. */
export function UploadPhoto() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const send = (uri: string) => {
    dispatch(uploadFile({ paper: 'licence', photoName: 'LICENCE', type: 'image/jpg', uri }));
    navigation.navigate('DrivingLicense');
  };
  const color = brandInk(Colors.colors.BLACK);
  return (
    <CameraCaptureScreen
      onPhoto={send}
      onFailure={(error) =>
        showAlert({ title: strings('PermissionManagement.headerCamera'), message: toFailure(error).message })
      }
    >
      <View style={[styles.card, { backgroundColor: Colors.colors.WHITE }]}>
        <Title accessibilityRole="header" style={[styles.title, { color }]}>
          {strings('DrivingLicense.uploadProofOfLicense')}
        </Title>
        <Text style={[styles.text, { color }]}>{strings('DrivingLicense.manualDrivingLicenseCheck')}</Text>
      </View>
    </CameraCaptureScreen>
  );
}

export const uploadPhotoNavigationOptions = { title: 'TakePhoto', headerShown: false };

const styles = StyleSheet.create({
  card: { marginHorizontal: 20, marginBottom: 'auto', padding: 16, gap: 6, borderRadius: 12 },
  title: { fontSize: 16, fontWeight: '600', textAlign: 'center' },
  text: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
