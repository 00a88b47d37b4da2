/*
 * Couples an image carousel with a viewer over one shared list of images. The index tapped in the
 * carousel is kept as state and opens the viewer at that image. In return the viewer drives the
 * carousel through a ref and leaves that state alone until it closes.
 */
import { useRef, useState } from 'react';
import { Carousel, type CarouselHandle, ImageViewer, StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { PointOfInterestTestID } from './place';

/**
 * The loading skeleton uses it too, so that its box has the shape of the photos to come: 360 wide
 * gives 202.5 high.
 */
export const CAROUSEL_ASPECT_RATIO = 16 / 9;

/**
 * Indexes start at 0 but the label counts from 1, so index 0 is read out as photo 1.
 */
const getPhotoLabel = (index: number, total: number) =>
  strings('PointsOfInterest.photoPosition', { index: index + 1, total });

/** A tap shows a photo on the whole screen. */
export function Photos({ photos, onOpen }: { photos: string[]; onOpen(index: number): void }) {
  const styles = useStyles(sheet);
  const carousel = useRef<CarouselHandle>(null);
  // Null means closed. 0 can't stand for that, as it is the first photo.
  const [opened, setOpened] = useState<number | null>(null);
  const images = photos.map((uri) => ({ uri }));
  return (
    <>
      <Carousel
        ref={carousel}
        images={images}
        onImagePress={(index) => {
          onOpen(index);
          setOpened(index);
        }}
        getImageAccessibilityLabel={getPhotoLabel}
        style={styles.photos}
        testID={PointOfInterestTestID.photosCarousel}
      />
      <ImageViewer
        visible={opened !== null}
        images={images}
        initialIndex={opened ?? 0}
        // The row of photos follows the viewer, so that the rider comes back to the photo that they saw last.
        onIndexChange={(index) => carousel.current?.scrollToIndex(index, false)}
        onClose={() => setOpened(null)}
        closeAccessibilityLabel={strings('PointsOfInterest.close')}
        getImageAccessibilityLabel={getPhotoLabel}
        testID={PointOfInterestTestID.photoViewer}
      />
    </>
  );
}

const sheet = StyleSheet.create(({ borderRadius }) => ({
  photos: { aspectRatio: CAROUSEL_ASPECT_RATIO, borderRadius: borderRadius.md },
}));
