import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { Loader, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { Camera, type CameraHandle } from '#/platform/camera';
import { CameraTopBar } from './camera-top-bar';
import { useFlashMode } from './flash';

interface Props {
  /** A photo is on its way to the operator: no other can be taken. */
  isSending: boolean;
  /** What the screen says while the photo is on its way. */
  sendingText?: string;
  onPhoto(uri: string): void;
  onFailure(error: unknown): void;
  /** Closes the camera. It isn't called while a photo is being taken. */
  onClose(): void;
  shutterTestID: string;
  /** Stands between the picture and the shutter. */
  children?: ReactNode;
}

/** The back camera on the whole screen, with a shutter that wet gloves find. */
export function PhotoCamera(props: Props) {
  const { isSending, sendingText, onPhoto, onFailure, onClose, shutterTestID, children } = props;
  const styles = useStyles(sheet);
  const { flashMode, toggleFlash } = useFlashMode();
  const camera = useRef<CameraHandle>(null);
  // A second tap comes before the shutter is drawn as busy.
  const isTaking = useRef(false);
  const isShown = useRef(true);
  const [isBusy, setBusy] = useState(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const takePhoto = async () => {
    if (isTaking.current || isSending || !camera.current) return;
    isTaking.current = true;
    setBusy(true);
    try {
      const { uri } = await camera.current.takePhoto();
      if (isShown.current) onPhoto(uri);
    } catch (error) {
      onFailure(error);
    } finally {
      isTaking.current = false;
      setBusy(false);
    }
  };

  const isWaiting = isBusy || isSending;
  return (
    <View style={styles.screen}>
      <StatusBar style="light" />
      <Camera ref={camera} flash={flashMode} style={styles.picture} />
      <CameraTopBar
        flashMode={flashMode}
        onToggleFlash={toggleFlash}
        onClose={() => !isTaking.current && onClose()}
      />
      {children}
      <PressableWithScale
        accessibilityRole="button"
        accessibilityLabel={strings('DamageReport.takePhoto')}
        aria-disabled={isWaiting}
        aria-busy={isWaiting}
        disabled={isWaiting}
        hitSlop={24}
        activeScale={0.92}
        onPress={takePhoto}
        style={[styles.shutter, isWaiting && styles.faded]}
        testID={shutterTestID}
      >
        <View style={styles.ring} />
      </PressableWithScale>
      {isSending && (
        <View accessibilityLiveRegion="polite" style={styles.waiting}>
          <Loader size={48} color="#FFFFFF" />
          {sendingText ? (
            <Text variant="label.medium" color="#FFFFFF" textAlign="center">
              {sendingText}
            </Text>
          ) : null}
        </View>
      )}
    </View>
  );
}

const SHUTTER = 80;

const sheet = StyleSheet.create(({ spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: '#000000' },
  picture: StyleSheet.absoluteFillObject,
  shutter: {
    position: 'absolute',
    bottom: Math.max(40, insets.bottom + 16),
    alignSelf: 'center',
    width: SHUTTER,
    height: SHUTTER,
    padding: 4,
    borderRadius: SHUTTER / 2,
    backgroundColor: '#FFFFFF',
  },
  faded: { opacity: 0.5 },
  ring: { flex: 1, borderWidth: 2, borderColor: '#000000', borderRadius: SHUTTER / 2 },
  waiting: {
    ...StyleSheet.absoluteFillObject,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing['4'],
    padding: spacing['8'],
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
    pointerEvents: 'none',
  },
}));
