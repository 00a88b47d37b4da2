/*
 * Shows one photo with a button to retake and one to submit, and decides who owns its file. Until
 * submission the screen owns it and deletes it on leaving; afterwards the caller does. Retaking
 * only goes back, and the cleanup of the effect does the rest.
 */
import { useEffect, useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { deleteFile } from '#/platform/files';
import { Screen } from '../layouts';
import { Button } from '../themed';

/**
 * Merges this screen's parameters into the navigation's route types, so that photoUri is
 * type-checked where it is passed and read.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    CameraCapturePreviewScreen: { photoUri: string };
  }
}

export interface CameraCapturePreviewScreenProps {
  /** Takes the photo over: from here on its owner is the caller, who also deletes it. */
  onSubmit(photoUri: string): void;
  retakeButtonLabel?: TextKey;
  submitButtonLabel?: TextKey;
}

/** Shows a photo that was just taken. One that isn't wanted is deleted with this screen. */
export function CameraCapturePreviewScreen({
  onSubmit,
  retakeButtonLabel = 'cameraCapturePreview.retake',
  submitButtonLabel = 'cameraCapturePreview.submit',
}: CameraCapturePreviewScreenProps) {
  const { photoUri } = useRoute('CameraCapturePreviewScreen').params;
  const navigation = useAppNavigation();
  // A ref, since the cleanup must read the value as it stands when the screen goes, not as it was
  // when the effect ran.
  const isSubmitted = useRef(false);
  useEffect(
    () => () => {
      // A failed deletion is ignored: the screen is already going and has nobody to tell.
      if (!isSubmitted.current) deleteFile(photoUri).catch(() => {});
    },
    [photoUri],
  );
  const submit = () => {
    if (isSubmitted.current) return;
    // Must come before onSubmit: if the caller leaves the screen at once, the cleanup would
    // otherwise delete the photo just handed over. It also makes a second press do nothing.
    isSubmitted.current = true;
    onSubmit(photoUri);
  };

  return (
    <Screen padded={false}>
      <Image source={{ uri: photoUri }} resizeMode="contain" style={styles.photo} />
      <View style={styles.buttons}>
        <Button variant="outlined" onPress={() => navigation.goBack()} style={styles.button}>
          {strings(retakeButtonLabel)}
        </Button>
        <Button color="primary" onPress={submit} style={styles.button}>
          {strings(submitButtonLabel)}
        </Button>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  photo: { flex: 1 },
  buttons: { flexDirection: 'row', gap: 12, padding: 16 },
  button: { flex: 1 },
});
