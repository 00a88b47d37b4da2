import { Header as NavigationHeader } from '@react-navigation/elements';
import type { ComponentProps } from 'react';
import { type StyleProp, type TextStyle, View } from 'react-native';
import { Icon, type IconProps, PressableWithScale, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { useAppNavigation } from '#/foundation/navigation';
import { isRtlSet } from '#/foundation/texts/layout-direction';

type Bar = ComponentProps<typeof NavigationHeader>;

interface HeaderProps extends Partial<Omit<Bar, 'headerTitleStyle'>> {
  headerTitleStyle?: StyleProp<TextStyle>;
  /** What the back button does in place of going back one screen. */
  onBackPress?(): void;
  headerLeftIcon?: IconProps['name'];
  /** The screen is closed rather than gone back from, and its bar lies below the phone's status bar. */
  isInModal?: boolean;
}

/**
 * The bar at the top of a screen whose stack draws none. Where there is no way back, `headerLeft` renders
 * nothing.
 */
export function Header({
  title = '',
  onBackPress,
  headerLeft,
  headerTitle,
  headerRight,
  headerTintColor,
  headerTitleStyle,
  headerStyle,
  headerTransparent,
  headerLeftIcon = 'ArrowsLeftLong',
  isInModal = false,
  ...bar
}: HeaderProps) {
  const navigation = useAppNavigation();
  const { colors, spacing } = useTheme();
  const styles = useStyles(sheet);
  const tint = headerTintColor ?? colors.text.strong;

  const backControl = () => (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel="Go back"
      hitSlop={16}
      onPress={onBackPress ?? (() => navigation.goBack())}
    >
      <Icon
        name={isInModal ? 'X' : headerLeftIcon}
        size="6"
        color={tint}
        style={isRtlSet() && styles.turned}
      />
    </PressableWithScale>
  );
  const ownTitle: Bar['headerTitle'] = ({ onLayout }) =>
    title ? (
      <Text
        accessibilityRole="header"
        numberOfLines={1}
        onLayout={onLayout}
        style={[styles.title, headerTitleStyle]}
        variant="label.large"
      >
        {title}
      </Text>
    ) : null;

  return (
    <NavigationHeader
      title={title}
      headerTitle={typeof headerTitle === 'function' ? headerTitle : ownTitle}
      headerTitleAlign="center"
      headerLeft={(props) => <View style={styles.left}>{(headerLeft ?? backControl)(props)}</View>}
      headerRight={headerRight && ((props) => <View style={styles.right}>{headerRight(props)}</View>)}
      headerTintColor={tint}
      headerTransparent={headerTransparent}
      headerShadowVisible={false}
      headerStyle={[{ backgroundColor: headerTransparent ? 'transparent' : colors.bg.white }, headerStyle]}
      {...(isInModal && { headerStatusBarHeight: spacing['4'] })}
      {...bar}
    />
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  left: { paddingStart: spacing.md },
  right: { paddingEnd: spacing.md },
  title: { marginHorizontal: spacing['2'] },
  turned: { transform: [{ scaleX: -1 }] },
}));
