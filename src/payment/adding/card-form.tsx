import { useRef, useState } from 'react';
import {
  KeyboardAvoidingView,
  ScrollView,
  StyleSheet,
  TextInput,
  type TextInputProps,
  View,
} from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { noOutline, StatusBar } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ProgressBar, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppSelector } from '#/foundation/store';
import { isCreditCardNameValid } from '#/foundation/texts/payment-labels';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { LeftToRight } from '#/platform/locales';
import { isFromWallet } from '../use-navigate-to-add-new-card';
import {
  codeLength,
  formatCardNumber,
  formatCode,
  formatExpiry,
  isAmex,
  isCardNumberValid,
  isExpiryValid,
  isHolderLongEnough,
} from './card-entry';
import { AddCreditCardTestID } from './test-ids';
import { useAddingCard } from './use-adding-card';

interface CreditCardFormProps {
  /** Where the rider came from: a new rider sees how far the sign-up is. */
  routeName: string;
  call(number: string, expiry: [month: string, year: string], securityCode: string, holder: string): void;
}

/** The form for a card. What is typed here lives as long as the form does, and nowhere else. */
export function CreditCardForm({ routeName, call }: CreditCardFormProps) {
  const [number, setNumber] = useState('');
  const [expires, setExpires] = useState('');
  const [name, setName] = useState('');
  const [cvc, setCvc] = useState('');
  const holder = useRef<TextInput>(null);
  const expiry = useRef<TextInput>(null);
  const code = useRef<TextInput>(null);
  const [inProgress, begin] = useAddingCard();
  const least = useAppSelector((state) => selectPayment(state).minCardNameCharacters);
  const stages = useAppSelector(calculateProgressBar);
  const isWallet = isFromWallet(routeName);
  const amex = isAmex(number);
  const { BLACK_500, GRAY, WHITE } = Colors.colors;

  const submit = () => {
    if (inProgress) return;
    if (!isHolderLongEnough(name, least)) {
      showAlert({
        title: strings('PaymentCreditCard.cardNameTooLowTitle'),
        message: strings('PaymentCreditCard.cardNameTooLowDescription'),
      });
    } else if (isCardNumberValid(number) && isExpiryValid(expires) && cvc.length === codeLength(amex)) {
      begin();
      call(number, expires.split('/') as [string, string], cvc, name);
    } else {
      showAlert({
        title: strings('PaymentCreditCard.ErrorMessageTitle'),
        message: strings('PaymentCreditCard.ValidationError'),
      });
    }
  };

  const line = { borderColor: BLACK_500 };
  return (
    <View style={styles.whole}>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.whole}>
        {!isWallet && <ProgressBar title={strings('Profile.method')} state={2} length={stages} />}
        <LeftToRight style={[styles.card, line, { backgroundColor: WHITE }]}>
          <Field
            autoFocus
            icon="credit-card"
            placeholder={strings('PaymentCreditCard.cardNumber')}
            value={number}
            onChangeText={(text) => setNumber(formatCardNumber(text))}
            inputMode="numeric"
            autoComplete="cc-number"
            returnKeyType="next"
            onSubmitEditing={() => holder.current?.focus()}
            submitBehavior="submit"
            style={styles.digits}
            testID={AddCreditCardTestID.numberInput}
          />
          <View style={[styles.line, line]} />
          <Field
            ref={holder}
            icon="user"
            placeholder={strings('PaymentCreditCard.owner')}
            value={name}
            onChangeText={(text) => isCreditCardNameValid(text) && setName(text)}
            autoComplete="cc-name"
            autoCapitalize="words"
            autoCorrect={false}
            returnKeyType="next"
            onSubmitEditing={() => expiry.current?.focus()}
            submitBehavior="submit"
            testID={AddCreditCardTestID.holderInput}
          />
          <View style={[styles.line, line]} />
          <View style={styles.row}>
            <Field
              ref={expiry}
              placeholder={strings('PaymentCreditCard.expires')}
              value={expires}
              onChangeText={(text) => setExpires(formatExpiry(text))}
              inputMode="numeric"
              autoComplete="cc-exp"
              returnKeyType="next"
              onSubmitEditing={() => code.current?.focus()}
              submitBehavior="submit"
              style={styles.digits}
              testID={AddCreditCardTestID.expiryInput}
            />
            <View style={[styles.divider, line]} />
            <Field
              ref={code}
              placeholder={strings('PaymentCreditCard.cvc')}
              value={cvc}
              onChangeText={(text) => setCvc(formatCode(text, amex))}
              inputMode="numeric"
              autoComplete="cc-csc"
              onSubmitEditing={submit}
              style={styles.digits}
              testID={AddCreditCardTestID.cvcInput}
            />
          </View>
        </LeftToRight>
        <View style={styles.note}>
          <Icon name="locked" size={18} color={ink(GRAY)} />
          <Text style={[styles.noteText, { color: ink(GRAY) }]}>
            {strings('PaymentCreditCard.acceptVisaMastercard')}
          </Text>
        </View>
      </ScrollView>
      {isWallet ? (
        <KeyboardAvoidingView behavior="position" keyboardVerticalOffset={100}>
          <ButtonSubmit
            text={strings('PaymentCreditCard.addCard')}
            call={submit}
            disabled={inProgress}
            inProgress={inProgress}
            testID={AddCreditCardTestID.submitButton}
          />
        </KeyboardAvoidingView>
      ) : (
        <View style={styles.bar}>
          <StatusBar disabled={inProgress} inProgress={inProgress} press={submit} />
        </View>
      )}
    </View>
  );
}

interface FieldProps extends TextInputProps {
  ref?: React.Ref<TextInput>;
  /** Fields without an icon stand beside each other. */
  icon?: string;
}

function Field({ icon, style, ...input }: FieldProps) {
  const [isFocused, setIsFocused] = useState(false);
  const { BLACK, BLACK_500, GRAY, PRIMARY, WHITE } = Colors.colors;
  return (
    <View style={[styles.field, !icon && styles.half]}>
      {icon && (
        <View pointerEvents="none" style={styles.icon}>
          <Icon name={icon} size={18} color={inkOn(WHITE, GRAY)} />
        </View>
      )}
      <TextInput
        {...input}
        accessibilityLabel={input.placeholder}
        allowFontScaling={false}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
        placeholderTextColor={inkOn(WHITE, isFocused ? BLACK_500 : GRAY)}
        selectionColor={PRIMARY}
        style={[styles.input, { color: inkOn(WHITE, BLACK), paddingStart: icon ? 50 : 15 }, style]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  card: { borderWidth: 1, borderRadius: 8, overflow: 'hidden' },
  line: { borderTopWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'center' },
  divider: { height: 28, borderStartWidth: 1 },
  field: { justifyContent: 'center' },
  half: { flex: 1 },
  icon: { position: 'absolute', start: 16, zIndex: 1 },
  input: { height: 48, width: '100%', fontSize: 16, fontWeight: '500', ...noOutline },
  /** Digits run from left to right in every language, as on the card itself. */
  digits: { writingDirection: 'ltr' },
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, marginVertical: 20 },
  noteText: { flexShrink: 1, fontSize: 13 },
  /** The bar has margins of its own, which these take back. */
  bar: { marginHorizontal: -30 },
});
