import { StyleSheet } from 'react-native';
import { ActionScreen, Screen } from '#/components/layouts';
import { ActivityIndicator } from '#/components/themed';
import { strings } from '#/foundation/translations';

/** Something is on its way, and the step has nothing to show without it. */
export const Waiting = () => (
  <Screen contentContainerStyle={styles.middle}>
    <ActivityIndicator size="large" />
  </Screen>
);

export const Failed = ({ onRetry }: { onRetry(): void }) => (
  <ActionScreen
    variant="error"
    icon="alert-triangle"
    title={strings('Alert.somethingWentWrong')}
    primaryButtonLabel={strings('Alert.tryAgain')}
    onPrimaryAction={onRetry}
  />
);

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center' } });
