import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { FlashIcon, type FlashMode } from './flash';

interface Props {
  showFlash?: boolean;
  showClose?: boolean;
  flashMode: FlashMode;
  onToggleFlash(): void;
  onClose(): void;
}

/** The bar over the camera's picture: its light at the start, the way out at the end. */
export function CameraTopBar({
  showFlash = true,
  showClose = true,
  flashMode,
  onToggleFlash,
  onClose,
}: Props) {
  const styles = useStyles(sheet);
  return (
    <View pointerEvents="box-none" style={styles.bar}>
      {showFlash ? (
        <CameraButton label="Flash" value={flashMode} onPress={onToggleFlash}>
          <FlashIcon mode={flashMode} />
        </CameraButton>
      ) : (
        <View />
      )}
      {showClose && (
        <CameraButton label={strings('PointsOfInterest.close')} onPress={onClose}>
          <Icon name="X" size={28} color="#FFFFFF" />
        </CameraButton>
      )}
    </View>
  );
}

interface ButtonProps {
  label: string;
  value?: string;
  onPress(): void;
  children: ReactNode;
  testID?: string;
}

/** A button that can be told from any picture behind it. */
export const CameraButton = ({ label, value, ...props }: ButtonProps) => (
  <PressableWithScale
    accessibilityRole="button"
    accessibilityLabel={value ? `${label}: ${value}` : label}
    hitSlop={8}
    style={useStyles(sheet).button}
    {...props}
  />
);

const sheet = StyleSheet.create((_theme, { insets }) => ({
  bar: {
    position: 'absolute',
    top: insets.top + 10,
    start: 20,
    end: 20,
    zIndex: 1,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  button: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.35)',
  },
}));
