import { StyleSheet } from 'react-native';
import { Screen } from '#/components/layouts';
import { ActivityIndicator } from '#/components/themed';

/** Something is on its way, and the step has nothing to show without it. */
export const Waiting = () => (
  <Screen contentContainerStyle={styles.middle}>
    <ActivityIndicator size="large" />
  </Screen>
);

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center' } });
