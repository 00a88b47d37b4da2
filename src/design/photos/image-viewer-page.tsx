/*
 * Draws one page of the viewer: the photo, a spinner until it has loaded or failed, and an icon in
 * place of a failed one. The page follows the shared zoom and shift only while it is the active
 * one, and reports the file's size or a failure to the viewer under its own page number.
 */
import { useState } from 'react';
import { View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Icon } from '../icon';
import { Image } from '../image';
import { Spinner } from '../loaders';
import { StyleSheet, useStyles } from '../style-sheet';
import type { Size } from './geometry';
import type { PhotoSource } from './source';

interface Props {
  source: PhotoSource;
  pageIndex: number;
  size: Size;
  /**
   * One set of values serves all pages, so each must check activeIndex before it uses the other
   * three.
   */
  place: Record<'activeIndex' | 'scale' | 'translateX' | 'translateY', SharedValue<number>>;
  onImageLoad(pageIndex: number, size: Size): void;
  onImageError(pageIndex: number): void;
}

export function ImageViewerPage({ source, pageIndex, size, place, onImageLoad, onImageError }: Props) {
  const styles = useStyles(sheet);
  // Nothing sets this back to true; a page shows its spinner again only when it is mounted anew.
  const [isLoading, setIsLoading] = useState(true);
  const { activeIndex, scale, translateX, translateY } = place;
  const moved = useAnimatedStyle(() => {
    const isActive = activeIndex.value === pageIndex;
    // The shifts stand before the scale and so aren't multiplied by it: a translateX of 100 moves
    // the photo 100 points at any zoom. Inactive pages get the neutral values 0 and 1.
    return {
      transform: [
        { translateX: isActive ? translateX.value : 0 },
        { translateY: isActive ? translateY.value : 0 },
        { scale: isActive ? scale.value : 1 },
      ],
    };
  });
  return (
    <Animated.View style={[size, moved]}>
      <Image
        source={source}
        resizeMode="contain"
        showLoader={false}
        style={size}
        onLoad={({ source: { width, height } }) => {
          onImageLoad(pageIndex, { width, height });
          setIsLoading(false);
        }}
        errorComponent={<Icon name="CloudOff" size={32} color="neutral.400" />}
        onError={() => {
          // A failure ends the waiting too, or the spinner would turn on top of the error icon.
          setIsLoading(false);
          onImageError(pageIndex);
        }}
      />
      {isLoading && (
        <View style={styles.loader}>
          <Spinner color="neutral.0" />
        </View>
      )}
    </Animated.View>
  );
}

const sheet = StyleSheet.create({
  loader: {
    ...StyleSheet.absoluteFillObject,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
