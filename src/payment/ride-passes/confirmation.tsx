import { StyleSheet, View } from 'react-native';
import { selectPayment } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ModalBottom, ModalElements, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { TranslatedText } from '#/components/legacy/translated-text';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { takesPushPayments } from '../buying/paying-methods';
import { buyPackage, type RidePass, selectIsBuying } from '../products/packages';
import { grossPriceOf, TaxNote } from './price';

interface ConfirmationProps {
  ridePass: RidePass;
  close(): void;
  payAnotherWay(): void;
}

/** What the pass costs, and which card pays it. */
export function Confirmation({ ridePass, close, payAnotherWay }: ConfirmationProps) {
  const dispatch = useAppDispatch();
  const [card] = useAppSelector(({ payment }) => payment.creditCards.cards);
  const hasOtherWays = useAppSelector((state) => takesPushPayments(selectPayment(state)));
  const isBuying = useAppSelector(selectIsBuying);
  const { branchId, code: packageCode, description, name } = ridePass;
  const price = <Text style={styles.inText}>{grossPriceOf(ridePass)}</Text>;
  const grey = { color: ink(Colors.colors.GRAY_700) };
  return (
    <ModalBottom
      isOpen
      closeModal={close}
      backButtonClose
      backdropOpacity={0.5}
      hasButton
      buttonText={strings('RidePasses.ridePassPlan.confirm')}
      buttonOnPress={() => dispatch(buyPackage({ packageToBuy: { branchId, packageCode, timePass: true } }))}
      buttonDisabled={isBuying}
      buttonInProgress={isBuying}
    >
      <View style={styles.head}>
        <View style={[styles.frame, { borderColor: Colors.colors.GRAY_400 }]}>
          <Icon name="ride-pass" size={24} color={ink()} />
        </View>
        <View style={styles.words}>
          <Text accessibilityRole="header" style={[styles.name, { color: ink() }]}>
            {limitTextLength(name, 28)}
          </Text>
          {description ? <Text style={grey}>{limitTextLength(description, 32)}</Text> : null}
        </View>
        <View style={styles.end}>
          <Text style={[styles.price, { color: ink() }]}>{grossPriceOf(ridePass)}</Text>
          <TaxNote ridePass={ridePass} />
        </View>
      </View>
      <ModalElements.Card
        card={card}
        textButtonText={hasOtherWays ? strings('Payment.switch') : undefined}
        textButtonOnPress={payAnotherWay}
      />
      <ModalElements.Separator hasLine style={styles.separator} />
      <TranslatedText
        translationId="RidePasses.ridePassPlan.purchaseInfo"
        style={[styles.terms, grey]}
        params={{ components: { membershipPrice: price, taxTransparency: <TaxNote ridePass={ridePass} /> } }}
      />
    </ModalBottom>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12 },
  frame: {
    width: 48,
    height: 48,
    borderWidth: 1,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 4 },
  end: { alignItems: 'flex-end', gap: 2 },
  name: { fontSize: 16, fontWeight: '700' },
  price: { fontSize: 20, fontWeight: '700', fontVariant: ['tabular-nums'] },
  inText: { fontWeight: '700' },
  separator: { marginVertical: 12 },
  terms: { fontSize: 13, lineHeight: 18, marginBottom: 20 },
});
