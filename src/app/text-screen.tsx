import { useLayoutEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { BackControl, HeaderTitle } from '#/components/legacy/header';
import { TextComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';

declare module '#/foundation/navigation' {
  interface RouteParams {
    TextScreen: { title: string; text: string };
  }
}

interface TextScreenProps {
  route: RouteOf<'TextScreen'>;
}

/** A title and a plain text, as the operator wrote them. */
export function TextScreen({ route }: TextScreenProps) {
  const { title, text } = route.params;
  const navigation = useAppNavigation();

  useLayoutEffect(() => {
    navigation.setOptions({
      headerTitle: () => <HeaderTitle>{title}</HeaderTitle>,
      headerLeft: () => <BackControl onPress={() => navigation.goBack()} />,
    });
  }, [navigation, title]);

  return (
    <View style={[styles.screen, { backgroundColor: Colors.colors.COLORMODE ? 'black' : 'white' }]}>
      <ScrollView>
        <SafeAreaView edges={['bottom', 'left', 'right']}>
          <TextComponent style={styles.text}>{text}</TextComponent>
        </SafeAreaView>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  text: { padding: 18, lineHeight: 20 },
});
