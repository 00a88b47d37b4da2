import { HeaderHeightContext } from '@react-navigation/elements';
import { StatusBar } from 'expo-status-bar';
import { type PropsWithChildren, type ReactNode, useContext } from 'react';
import {
  KeyboardAvoidingView,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { type Edge, SafeAreaView } from 'react-native-safe-area-context';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useTheme, useThemedStyles } from '../themed';
import { ScreenScrollContext, useScreenScroll } from './screen-scroll';

interface Props {
  scrollable?: boolean;
  useSafeArea?: boolean;
  safeEdges?: Edge[];
  padded?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  /** Stays below the content and moves up with the keyboard. */
  footer?: ReactNode;
  /** Whether the phone's status bar stands on a dark ground; unless said, the operator's theme decides. */
  isDark?: boolean;
  testID?: string;
}

/**
 * The frame of the booking screens. A header covers the upper edge, so only the others are kept clear of the
 * phone's bars unless said otherwise.
 */
export function Screen({
  scrollable = false,
  useSafeArea = true,
  safeEdges = ['bottom', 'left', 'right'],
  padded = true,
  containerStyle,
  contentContainerStyle,
  footer,
  isDark,
  testID,
  children,
}: PropsWithChildren<Props>) {
  const { mode } = useTheme();
  const styles = useThemedStyles(stylesFn);
  const headerHeight = useContext(HeaderHeightContext) ?? 0;
  const { scrollView, scroll } = useScreenScroll();
  const container = { style: [styles.container, containerStyle], testID };
  const contentStyle = [padded && styles.padded, contentContainerStyle];
  const content = (
    <ScreenScrollContext value={scroll}>
      <StatusBar style={(isDark ?? mode === 'dark') ? 'light' : 'dark'} />
      <KeyboardAvoidingView behavior="padding" keyboardVerticalOffset={headerHeight} style={fill.fill}>
        {scrollable ? (
          <ScrollView
            ref={scrollView}
            style={fill.fill}
            contentContainerStyle={contentStyle}
            keyboardShouldPersistTaps="handled"
          >
            {children}
          </ScrollView>
        ) : (
          <View style={[fill.fill, contentStyle]}>{children}</View>
        )}
        {footer}
      </KeyboardAvoidingView>
    </ScreenScrollContext>
  );
  if (!useSafeArea) return <View {...container}>{content}</View>;
  return (
    <SafeAreaView {...container} edges={safeEdges}>
      {content}
    </SafeAreaView>
  );
}

const fill = StyleSheet.create({ fill: { flex: 1 } });

const stylesFn = createWithTheme(({ colors, metrics }) => ({
  container: { flex: 1, backgroundColor: colors.contextual.background[0] },
  padded: { padding: metrics.spacing.sm },
}));
