import { ActivityIndicator, StyleSheet, View } from 'react-native';

interface SpinnerProps {
  size: number;
  color?: string;
}

/** Takes the place of a button's text without changing the button's height. */
export const FramedSpinner = (props: SpinnerProps) => (
  <View style={styles.frame}>
    <ActivityIndicator {...props} />
  </View>
);

const styles = StyleSheet.create({
  frame: { height: 12, marginVertical: 15, justifyContent: 'center' },
});
