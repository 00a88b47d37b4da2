import { StyleSheet, View } from 'react-native';
import { strings } from '#/foundation/texts/translations';
import { ButtonSubmit } from './button-submit';
import { ink } from './ink';
import { TextComponent as Text } from './text';

/** Stands where something couldn't be loaded. */
export const Retry = ({ onPress }: { onPress(): void }) => (
  <View style={styles.whole}>
    <Text style={[styles.text, { color: ink() }]}>{strings('Alert.somethingWentWrong')}</Text>
    <ButtonSubmit white text={strings('TermsAcceptance.tryAgain')} call={onPress} />
  </View>
);

const styles = StyleSheet.create({
  whole: { alignSelf: 'stretch', gap: 16, marginVertical: 24 },
  text: { fontSize: 16, textAlign: 'center' },
});
