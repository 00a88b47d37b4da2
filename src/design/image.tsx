import {
  Image as CachingImage,
  type ImageProps as CachingImageProps,
  type ImageErrorEventData,
} from 'expo-image';
import { type ReactNode, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Icon } from './icon';
import { useTranslations } from './kit-texts';
import { Spinner } from './loaders';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';
import type { Color } from './token-paths';

/** A picture and no more. Without words of its own it says nothing: what it shows stands beside it. */
export const Picture = (props: CachingImageProps) => <CachingImage accessibilityLabel="" {...props} />;

export interface ImageProps extends Omit<CachingImageProps, 'contentFit' | 'resizeMode'> {
  resizeMode?: 'cover' | 'contain' | 'stretch' | 'center';
  showLoader?: boolean;
  loaderColor?: Color;
  loaderSize?: number;
  /** Stands in the picture's place when it can't be loaded. */
  errorComponent?: ReactNode;
}

/** Tells riders that there is a photo, only not now. */
export const missingPhoto = <Icon name="CloudOff" size={32} color="icon.sub" />;

/** Says in words that there is a photo, only not now; for places that are large enough. */
export function MissingPhoto() {
  const styles = useStyles(sheet);
  return (
    <View style={styles.missing}>
      {missingPhoto}
      <Text variant="paragraph.small" color="text.sub" textAlign="center">
        {useTranslations().photoFailed}
      </Text>
    </View>
  );
}

const contentFits = { cover: 'cover', contain: 'contain', stretch: 'fill', center: 'none' } as const;

export function Image({
  resizeMode = 'cover',
  showLoader = true,
  loaderColor,
  loaderSize = 36,
  errorComponent,
  onLoadStart,
  onLoadEnd,
  onError,
  style,
  ...props
}: ImageProps) {
  const styles = useStyles(sheet);
  const [{ isLoading, hasError }, setState] = useState({ isLoading: true, hasError: false });
  return (
    <View style={[styles.frame, style as StyleProp<ViewStyle>]}>
      <Picture
        {...props}
        style={styles.whole}
        contentFit={contentFits[resizeMode]}
        onLoadStart={() => {
          setState({ isLoading: true, hasError: false });
          onLoadStart?.();
        }}
        onLoadEnd={() => {
          setState((state) => ({ ...state, isLoading: false }));
          onLoadEnd?.();
        }}
        onError={(event: ImageErrorEventData) => {
          setState({ isLoading: false, hasError: true });
          onError?.(event);
        }}
      />
      {showLoader && isLoading && (
        <View style={[styles.overlay, styles.ground]}>
          <Spinner size={loaderSize} color={loaderColor} />
        </View>
      )}
      {hasError && !isLoading && (
        <View style={[styles.overlay, !errorComponent && styles.ground]}>{errorComponent}</View>
      )}
    </View>
  );
}

const sheet = StyleSheet.create(({ colors, spacing }) => ({
  missing: { alignItems: 'center', gap: spacing['1'], padding: spacing['2'] },
  frame: { overflow: 'hidden' },
  whole: StyleSheet.absoluteFillObject,
  overlay: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center' },
  ground: { backgroundColor: colors.bg.white },
}));
