import { useRef } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/translations';
import { Camera, type CameraHandle } from '#/platform/camera';
import { CloseControl } from '../legacy/header';
import { Text } from '../themed';

interface Props {
  title?: string;
  cameraType?: 'front' | 'back';
  showCloseButton?: boolean;
}

export function CameraCaptureScreen({ title, cameraType = 'back', showCloseButton = true }: Props) {
  const navigation = useAppNavigation();
  const camera = useRef<CameraHandle>(null);
  const isTaking = useRef(false);

  const takePicture = async () => {
    if (!camera.current || isTaking.current) return;
    isTaking.current = true;
    try {
      const { uri } = await camera.current.takePhoto();
      if (uri) navigation.navigate('CameraCapturePreviewScreen', { photoUri: uri });
    } catch (error) {
      console.warn('Failed to capture image', error);
    } finally {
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
        <CameraCaptureButton onPress={takePicture} />
      </SafeAreaView>
    </View>
  );
}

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
