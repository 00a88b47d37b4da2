import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';

interface SpinnerProps {
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}

export const Spinner = ({ size = 20, color = Colors.colors.PRIMARY, style }: SpinnerProps) => (
  <ActivityIndicator size={size} color={color} style={style} />
);

/** Takes the place of a button's text without changing the button's height. */
export const FramedSpinner = (props: SpinnerProps) => (
  <View style={styles.frame}>
    <Spinner {...props} />
  </View>
);

const styles = StyleSheet.create({
  frame: { height: 12, marginVertical: 15, justifyContent: 'center' },
});
