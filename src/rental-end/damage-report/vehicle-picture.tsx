/*
 * Draws the vehicle's picture and lays a pressable dot over each damaged part. A dot can't be
 * placed before two sizes are known: the picture's own, which arrives with `onLoad`, and that of
 * the frame on this phone, which arrives with `onLayout`. Until both are there and the damages are
 * loaded, a loader takes the dots' place. `placeDot` then turns the operator's coordinates into
 * points of the frame.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Settings, useSettings } from '#/components/settings';
import { Image, Loader, PressableWithScale, StyleSheet, useStyles } from '#/design';
import { missingPhoto } from '#/design/image';
import { type DamagedPart, placeDot } from './dots';

interface Size {
  width: number;
  height: number;
}

interface Props {
  uri: string;
  damagedParts: DamagedPart[];
  isLoading: boolean;
  /** Opens a part's damages. Only riders who hold or ride the vehicle see more than the dots. */
  onPartPress?(part: DamagedPart): void;
}

/** The vehicle with a red dot on each damaged part. */
export function VehiclePicture({ uri, damagedParts, isLoading, onPartPress }: Props) {
  const styles = useStyles(sheet);
  const [picture, setPicture] = useState<Size>();
  const [frame, setFrame] = useState<Size>();
  // Without an address no image is mounted, so neither `onLoad` nor `onError` would ever come and
  // the loader would turn forever. Starting as missing prevents that.
  const [isMissing, setMissing] = useState(!uri);
  const showsDots = useSettings().hasSetting(
    Settings.VEHICLES,
    (setting) => setting.damageReport.showRedDots,
  );
  const isReady = picture && frame && !isLoading;
  return (
    <View style={styles.frame} onLayout={({ nativeEvent }) => setFrame(nativeEvent.layout)}>
      {uri ? (
        <Image
          source={{ uri }}
          resizeMode="contain"
          showLoader={false}
          errorComponent={missingPhoto}
          onLoad={({ source }) => setPicture(source)}
          onError={() => setMissing(true)}
          style={styles.picture}
        />
      ) : null}
      {showsDots && !isReady && !isMissing && (
        <View style={styles.waiting}>
          <Loader size={48} />
        </View>
      )}
      {showsDots &&
        isReady &&
        damagedParts.map((damaged) => {
          const { code, posX, posY } = damaged.part;
          // Checks the type and not the truth of the value, because 0 is a position too. A part
          // without a position gets no dot.
          if (typeof posX !== 'number' || typeof posY !== 'number') return null;
          const { x, y } = placeDot(posX, posY, picture, frame);
          return (
            <PressableWithScale
              key={code}
              accessibilityRole={onPartPress ? 'button' : 'image'}
              accessibilityLabel={damaged.name}
              disabled={!onPartPress}
              onPress={() => onPartPress?.(damaged)}
              style={[styles.touchArea, { left: x - TOUCH / 2, top: y - TOUCH / 2 }]}
            >
              <View style={styles.dot} />
            </PressableWithScale>
          );
        })}
    </View>
  );
}

const DOT = 18;
/** The width that a thumb needs. */
const TOUCH = 44;

/**
 * `placeDot` gives the middle, so the touch area starts half its width before it: for x = 100 it
 * reaches from 78 to 122. The dot is centred inside, from 91 to 109, and thus sits on the point
 * itself. The areas need `absolute`, as their offsets count from the frame's corner.
 */
const sheet = StyleSheet.create(({ colors }) => ({
  frame: { flex: 1, minHeight: 200 },
  picture: { flex: 1 },
  waiting: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center' },
  touchArea: {
    position: 'absolute',
    width: TOUCH,
    height: TOUCH,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: {
    width: DOT,
    height: DOT,
    borderWidth: 3,
    borderColor: 'tomato',
    borderRadius: DOT / 2,
    backgroundColor: colors.state.error.base,
  },
}));
