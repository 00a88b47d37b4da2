import { useRef, useState } from 'react';
import { Button, Carousel, type CarouselHandle, Icon, Image, ImageViewer } from '#/design';
import { Sample } from '../gallery';

/** A drawing of a known size, with a cross in its middle and a grid that shows how far it is zoomed. */
function draw(text: string, color: string, width: number, height: number) {
  const lines = Array.from(
    { length: 9 },
    (_, line) =>
      `<path d="M${(width * (line + 1)) / 10} 0V${height}M0 ${(height * (line + 1)) / 10}H${width}" stroke="#fff6"/>`,
  );
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <rect width="100%" height="100%" fill="${color}"/>${lines.join('')}
    <text x="50%" y="50%" fill="#fff" font-size="${height / 4}" text-anchor="middle">${text}</text></svg>`;
  return { uri: `data:image/svg+xml,${encodeURIComponent(svg)}` };
}
const photos = [
  draw('1', '#0A7C66', 1200, 900),
  draw('2', '#3559E9', 600, 1200),
  draw('3', '#AD4E1F', 1600, 600),
];
const missing = { uri: 'data:image/png;base64,' };

const small = { width: 80 };

const labels = {
  accessibilityLabel: 'Photos',
  getImageAccessibilityLabel: (index: number, total: number) => `Photo ${index + 1} of ${total}`,
};

export default function Photos() {
  const carousel = useRef<CarouselHandle>(null);
  const [images, setImages] = useState([...photos, missing]);
  const [opened, setOpened] = useState<number>();
  return (
    <>
      <Sample name="carousel, opens the viewer">
        <Carousel
          {...labels}
          ref={carousel}
          testID="carousel"
          images={images}
          onImagePress={setOpened}
          style={{ aspectRatio: 16 / 9, borderRadius: 16 }}
        />
        <Button title="Fewer" size="small" onPress={() => setImages(images.slice(0, -1))} />
        <ImageViewer
          {...labels}
          testID="viewer"
          images={images}
          visible={opened !== undefined}
          initialIndex={opened}
          onIndexChange={(index) => carousel.current?.scrollToIndex(index, false)}
          onClose={() => setOpened(undefined)}
          closeAccessibilityLabel="Close photos"
        />
      </Sample>
      <Sample name="opened at the third; a single photo; none">
        <Carousel {...labels} images={photos} initialIndex={7} showCounter={false} style={small} />
        <Carousel {...labels} images={photos.slice(1, 2)} resizeMode="contain" style={small} />
        <Carousel images={[]} style={small} />
      </Sample>
      <Sample name="a missing photo">
        <Carousel {...labels} images={[missing]} style={{ width: 200 }} />
      </Sample>
      <Sample name="pictures: loaded, missing, missing with a replacement">
        <Image source={photos[0]} style={{ width: 80, height: 60 }} />
        <Image source={missing} style={{ width: 80, height: 60 }} />
        <Image source={missing} style={{ width: 80, height: 60 }} errorComponent={<Icon name="CloudOff" />} />
      </Sample>
    </>
  );
}
