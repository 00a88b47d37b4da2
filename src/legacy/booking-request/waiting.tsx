import { StyleSheet } from 'react-native';
import { Screen } from '#/components/layouts';
import { ActivityIndicator } from '#/components/themed';

/** A spinner for a step that has nothing to show before an answer comes. */
export const Waiting = () => (
  <Screen contentContainerStyle={styles.middle}>
    <ActivityIndicator size="large" />
  </Screen>
);

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center' } });
