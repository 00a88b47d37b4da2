/*
 * Draws the app's own Header in four situations inside a small navigator. Headers renders the
 * navigation container, the stack mounts Bars as its one screen, and Bars stacks the headers.
 */
import { DefaultTheme, NavigationContainer } from '@react-navigation/native';
import { View } from 'react-native';
import { Icon } from '#/design';
import { AppStack } from '#/foundation/navigation';
import { Header } from '#/onboarding/header';
import { Sample } from '../gallery';

/**
 * Copies the default theme and its colours before changing the background, so the library's shared
 * object stays untouched and the Sample shows through.
 */
const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: 'transparent' } };

/**
 * Defined at module level because the navigator identifies a screen by its component: one created
 * during render would remount on each pass.
 */
const Bars = () => (
  <View style={{ gap: 16 }}>
    <Header title="Station" />
    <Header
      title="A title that is far too long for the room between both controls"
      headerLeftIcon="CaretLeft"
      headerRight={() => <Icon name="X" />}
    />
    <Header title="Pricing" isInModal />
    <Header title="Without a way back" headerLeft={() => null} />
  </View>
);

/** The headers of screens that draw their own. */
export default function Headers() {
  // The View gives the navigator a height of 320, and headerShown false keeps the stack from
  // adding a header of its own above these.
  return (
    <Sample name="with a way back, a control, over another screen, and without a way back" stacked>
      <View style={{ height: 320 }}>
        <NavigationContainer theme={theme}>
          <AppStack.Navigator screenOptions={{ headerShown: false }}>
            <AppStack.Screen name="Bars" component={Bars} />
          </AppStack.Navigator>
        </NavigationContainer>
      </View>
    </Sample>
  );
}
