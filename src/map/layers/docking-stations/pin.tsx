import { memo, useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { DrawnImage, type DrawnImageHandle } from '#/platform/map';
import { DS_ICONS } from '../../docking-stations';
import type { PinDescription, PinSize, PinState } from './features';

const PILLS = {
  small: {
    default: require('#assets/images/docking/pins/small_default.png'),
    selected: require('#assets/images/docking/pins/small_selected.png'),
    closed: require('#assets/images/docking/pins/small_closed.png'),
  },
  regular: {
    default: require('#assets/images/docking/pins/regular_default.png'),
    selected: require('#assets/images/docking/pins/regular_selected.png'),
    closed: require('#assets/images/docking/pins/regular_closed.png'),
  },
  large: {
    default: require('#assets/images/docking/pins/large_default.png'),
    selected: require('#assets/images/docking/pins/large_selected.png'),
    closed: require('#assets/images/docking/pins/large_closed.png'),
  },
};

const HEIGHT = 36;
const FRAMES: Record<PinSize, { frame: number; pill: number; icons: [number, number?] }> = {
  small: { frame: 36, pill: 35.4, icons: [7.5] },
  regular: { frame: 60, pill: 57.6, icons: [8.4] },
  large: { frame: 104, pill: 102, icons: [7.9, 52.6] },
};
const PILL_HEIGHT = 35.7;

const inkFor = (size: PinSize, state: PinState) =>
  size === 'small' && state === 'selected' ? 'dark' : 'light';

interface Props extends PinDescription {
  onImageLoaded(): void;
}

/** The map takes a picture of this pin, so nothing in it may fade in. */
export function DockingStationPin({ size, state, primaryIcon, secondaryIcon, onImageLoaded }: Props) {
  const { frame, pill, icons } = FRAMES[size];
  const ink = inkFor(size, state);
  return (
    <View collapsable={false} style={[styles.frame, { width: frame }]}>
      <View style={{ width: pill, height: PILL_HEIGHT }}>
        <Image
          source={PILLS[size][state]}
          fadeDuration={0}
          onLoad={onImageLoaded}
          style={{ width: pill, height: PILL_HEIGHT }}
        />
        {[primaryIcon, secondaryIcon].map(
          (icon, place) =>
            icon &&
            icons[place] !== undefined && (
              <Image
                key={place === 0 ? 'primary' : 'secondary'}
                source={DS_ICONS[icon][ink]}
                fadeDuration={0}
                onLoad={onImageLoaded}
                style={[styles.icon, { left: icons[place] }]}
              />
            ),
        )}
      </View>
    </View>
  );
}

/** The pin as a picture for the map, drawn again whenever an image in it has come. */
export const DsPinImage = memo(({ name, pin }: { name: string; pin: PinDescription }) => {
  const image = useRef<DrawnImageHandle>(null);
  return (
    <DrawnImage ref={image} name={name}>
      <DockingStationPin {...pin} onImageLoaded={() => image.current?.refresh()} />
    </DrawnImage>
  );
});

const styles = StyleSheet.create({
  frame: { height: HEIGHT, alignItems: 'center', justifyContent: 'flex-end' },
  icon: { position: 'absolute', top: 4, width: 21, height: 21 },
});
