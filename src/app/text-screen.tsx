import type { RouteProp } from '@react-navigation/native';
import { useLayoutEffect } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useColorScheme } from '#/design';
import { useAppNavigation } from '#/foundation/navigation';
import { BackControl, HeaderTitle } from './header-controls';

interface TextScreenProps {
  route: RouteProp<{ TextScreen: { title: string; text: string } }, 'TextScreen'>;
}

/** A title and a plain text, as the operator wrote them. */
export function TextScreen({ route }: TextScreenProps) {
  const { title, text } = route.params;
  const navigation = useAppNavigation();
  const isDark = useColorScheme() === 'dark';
  const ink = isDark ? 'white' : 'black';
  const ground = isDark ? 'black' : 'white';

  useLayoutEffect(() => {
    navigation.setOptions({
      headerTitle: () => <HeaderTitle color={ink}>{title}</HeaderTitle>,
      headerLeft: () => <BackControl color={ink} onPress={() => navigation.goBack()} />,
      headerStyle: { backgroundColor: ground },
    });
  }, [navigation, title, ink, ground]);

  return (
    <View style={[styles.screen, { backgroundColor: ground }]}>
      <ScrollView>
        <SafeAreaView edges={['bottom', 'left', 'right']}>
          <Text allowFontScaling={false} style={[styles.text, { color: ink }]}>
            {text}
          </Text>
        </SafeAreaView>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  text: { padding: 18, fontSize: 14, lineHeight: 20 },
});
