import { StyleSheet } from 'react-native';
import { strings } from '#/foundation/texts/translations';
import { Button } from '../themed';
import { InfoBlock, type InfoBlockProps } from './info-block';
import { Screen } from './screen';

interface Props extends Omit<InfoBlockProps, 'containerStyle'> {
  primaryButtonLabel: string;
  onPrimaryAction(): void;
}

/** A screen that says how something ended, or what is to be done now, with the one step that follows. */
export const ActionScreen = ({ primaryButtonLabel, onPrimaryAction, ...info }: Props) => (
  <Screen>
    <InfoBlock {...info} containerStyle={styles.centered} />
    <Button fullWidth onPress={() => onPrimaryAction()}>
      {primaryButtonLabel}
    </Button>
  </Screen>
);

/** The screen when nothing of it could be loaded. */
export const FailedScreen = ({ onRetry }: { onRetry(): void }) => (
  <ActionScreen
    variant="error"
    icon="alert-triangle"
    title={strings('Alert.somethingWentWrong')}
    primaryButtonLabel={strings('Alert.tryAgain')}
    onPrimaryAction={onRetry}
  />
);

const styles = StyleSheet.create({ centered: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
