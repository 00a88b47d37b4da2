import { Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ScrollHintView } from '#/components/legacy';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { fontFamilies } from '#/foundation/texts/text-styles';
import type { Slide } from './slides';

interface SlideItemProps extends Pick<Slide, 'title' | 'description'> {
  imageSource: Slide['image'];
}

/** One page of a tutorial. Its texts can be scrolled, so they may be as large as the rider has set the phone to. */
export function SlideItem({ imageSource, title, description }: SlideItemProps) {
  const { width } = useWindowDimensions();
  const fonts = fontFamilies(Colors.colors);
  return (
    <View style={[styles.page, { width }]}>
      <View style={[styles.half, styles.picture]}>
        <Image
          source={imageSource ?? (Colors.colors.COLORMODE ? Images.logoLight : Images.logo)}
          resizeMode="contain"
          style={imageSource ? styles.image : styles.logo}
        />
      </View>
      <ScrollHintView containerStyle={[styles.half, styles.texts]} showsVerticalScrollIndicator={false}>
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
  picture: { paddingHorizontal: 40, alignItems: 'center', justifyContent: 'center' },
  image: { width: '100%', height: '100%' },
  /** The logo stands in for slides that bring no picture. */
  logo: { width: 160, height: 80 },
  /** The texts leave room for the bar with the buttons below. */
  texts: { marginHorizontal: 30, marginBottom: 120 },
  title: { fontSize: 22, lineHeight: 28, marginBottom: 12 },
  description: { fontSize: 16, lineHeight: 24 },
});
