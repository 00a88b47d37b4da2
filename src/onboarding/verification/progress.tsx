import { StyleSheet, View } from 'react-native';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';

/** Covers a screen on which the rider can only wait. */
export const Progress = () => (
  <View style={[StyleSheet.absoluteFill, styles.cover, { backgroundColor: Colors.colors.BACKGROUND }]}>
    <ActivityIndicator size={30} color={Colors.colors.PRIMARY} />
  </View>
);

const styles = StyleSheet.create({ cover: { alignItems: 'center', justifyContent: 'center' } });
