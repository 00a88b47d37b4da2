/*
 * Fills the screen with the camera's picture and lays a title, a close button, the caller's
 * content and the shutter over it. A press of the shutter takes one photo and passes its uri to
 * onPhoto or, without that, to the preview screen. The layers above the camera let touches through
 * wherever they hold no control.
 */
import { type ReactNode, useRef } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { Camera, type CameraHandle } from '#/platform/camera';
import { CloseControl } from '../legacy/header';
import { Text } from '../themed';

interface Props {
  title?: string;
  cameraType?: 'front' | 'back';
  showCloseButton?: boolean;
  /** Takes the photo, in place of the screen that shows it. */
  onPhoto?(uri: string): void;
  onFailure?(error: unknown): void;
  /** Content between the camera's picture and the shutter. */
  children?: ReactNode;
}

export function CameraCaptureScreen({
  title,
  cameraType = 'back',
  showCloseButton = true,
  onPhoto,
  onFailure,
  children,
}: Props) {
  const navigation = useAppNavigation();
  // Needs a navigator that has the preview screen; callers who pass onPhoto do without it.
  const show = (photoUri: string) => navigation.navigate('CameraCapturePreviewScreen', { photoUri });
  const camera = useRef<CameraHandle>(null);
  // A ref changes at once, so a second tap is turned away even before the next drawing.
  const isTaking = useRef(false);

  const takePicture = async () => {
    // The ref is null until the camera is mounted; a press before then does nothing.
    if (!camera.current || isTaking.current) return;
    isTaking.current = true;
    try {
      const { uri } = await camera.current.takePhoto();
      // This stands inside the try, so an error that onPhoto throws at once is also passed to
      // onFailure. An empty uri calls neither.
      if (uri) (onPhoto ?? show)(uri);
    } catch (error) {
      console.warn('Failed to capture image', error);
      onFailure?.(error);
    } finally {
      // Released after failure as well as success; otherwise one failed photo would block the
      // shutter for as long as the screen lives.
      isTaking.current = false;
    }
  };

  return (
    <View style={styles.screen}>
      <Camera ref={camera} facing={cameraType} style={StyleSheet.absoluteFill} />
      <SafeAreaView style={styles.over}>
        <View style={styles.top}>
          <View style={styles.side} />
          <View style={styles.title}>
            {title ? (
              <Text type="heading" size={6} color="text.0">
                {title}
              </Text>
            ) : null}
          </View>
          <View style={styles.side}>
            {showCloseButton && <CloseControl color="#FFFFFF" onPress={() => navigation.goBack()} />}
          </View>
        </View>
        {children}
        <CameraCaptureButton onPress={takePicture} />
      </SafeAreaView>
    </View>
  );
}

/**
 * The hitSlop of 8 widens the disc's touch area from 50 to 66, the full width of the ring around
 * it.
 */
const CameraCaptureButton = ({ onPress }: { onPress(): void }) => (
  <View style={styles.ring}>
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={strings('DamageReport.takePhoto')}
      hitSlop={8}
      onPress={onPress}
      style={styles.disc}
      testID="camera-capture-button"
    />
  </View>
);

/**
 * The sides share the top row 1:4:1, and the left one stays even though it is empty, so that the
 * title remains centred. In the ring, 66 less two borders of 4 leaves 58, which puts a gap of 4
 * around the disc of 50.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  over: { flex: 1, justifyContent: 'space-between', pointerEvents: 'box-none' },
  top: { flexDirection: 'row', alignItems: 'center', minHeight: 56, pointerEvents: 'box-none' },
  side: { flex: 1, alignItems: 'center', pointerEvents: 'box-none' },
  title: { flex: 4, alignItems: 'center', pointerEvents: 'none' },
  ring: {
    width: 66,
    height: 66,
    marginBottom: 24,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 4,
    borderColor: '#FFFFFF',
    borderRadius: 33,
  },
  disc: { width: 50, height: 50, borderRadius: 25, backgroundColor: '#FFFFFF' },
});
