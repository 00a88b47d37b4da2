import { Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ScrollHintView } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { fontFamilies } from '#/foundation/text-styles';
import type { Slide } from './slides';

interface SlideItemProps extends Pick<Slide, 'title' | 'description'> {
  imageSource: Slide['image'];
}

/** One page. Its texts can be scrolled, so they may be as large as the rider has set the phone to. */
export function SlideItem({ imageSource, title, description }: SlideItemProps) {
  const { width } = useWindowDimensions();
  const fonts = fontFamilies(Colors.colors);
  return (
    <View style={[styles.page, { width }]}>
      {imageSource && (
        <View style={[styles.half, styles.picture]}>
          <Image source={imageSource} resizeMode="contain" style={styles.image} />
        </View>
      )}
      <ScrollHintView
        containerStyle={[styles.half, styles.texts]}
        contentContainerStyle={!imageSource && styles.alone}
        showsVerticalScrollIndicator={false}
      >
        {title ? (
          <Text role="heading" style={[fonts.title, styles.title]}>
            {title}
          </Text>
        ) : null}
        <Text style={[fonts.text, styles.description]}>{description}</Text>
      </ScrollHintView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  half: { flex: 1 },
  picture: { paddingHorizontal: 40 },
  image: { width: '100%', height: '100%' },
  /** The bar with the buttons stands below. */
  texts: { marginHorizontal: 30, marginBottom: 120 },
  /** In the middle of the page, clear of the button that closes it. */
  alone: { flexGrow: 1, justifyContent: 'center', paddingTop: 60 },
  title: { fontSize: 22, lineHeight: 28, marginBottom: 12 },
  description: { fontSize: 16, lineHeight: 24 },
});
