import { useEffect } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { selectBranchBalanceInfo, selectClosestBranch, selectSupportMethods } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Retry, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { getFormattedDate } from '#/foundation/dates';
import { isFailure } from '#/foundation/failure';
import type { Invoice } from '#/foundation/records';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { openExternalURL } from '#/foundation/urls';
import { openAlert, showAlert } from '#/platform/alert';
import { payUnpaidInvoices, requestUnpaidInvoices } from '../actions';

export const InvoicesTestID = createTestIDFactory('invoices', {
  screen: 'screen',
  backButton: 'back-button',
});

export const selectUnpaidInvoices = ({ payment }: RootState) => payment.unpaidInvoices.invoices;
export const getPaymentProgress = ({ payment }: RootState) => payment.payInvoices.inProgress;

export const totalOf = (invoices: Invoice[]) =>
  invoices.reduce((sum, { price }) => sum + (price?.grossPrice ?? 0), 0);

/** Invoices name no currency: they come from the branch that the rider's balance belongs to. */
function useInvoiceCurrency() {
  const balances = useAppSelector(selectBranchBalanceInfo);
  const branch = useAppSelector(selectClosestBranch);
  return (Array.isArray(balances) && balances[0]?.currency) || branch?.currency;
}

/** What the rider still owes. All of it is paid at once, or by getting in touch with the operator. */
export function Invoices() {
  const dispatch = useAppDispatch();
  const invoices = useAppSelector(selectUnpaidInvoices);
  const currency = useInvoiceCurrency();

  useEffect(() => {
    dispatch(requestUnpaidInvoices());
  }, []);

  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={InvoicesTestID.screen}>
      <FlatList
        data={invoices}
        keyExtractor={({ invoiceId }) => String(invoiceId)}
        renderItem={({ item }) => <InvoiceItem invoice={item} currency={currency} />}
        ListEmptyComponent={<NoInvoices />}
        contentContainerStyle={styles.list}
      />
      {invoices.some(({ retryable }) => retryable) ? (
        <PayForm total={getPriceWithCurrency(totalOf(invoices), currency, 2)} />
      ) : (
        invoices.length > 0 && <SupportForm />
      )}
    </ScreenSafeArea>
  );
}

/** Nothing to pay, unless nobody knows that yet. */
function NoInvoices() {
  const dispatch = useAppDispatch();
  const { inProgress, errors } = useAppSelector(({ payment }) => payment.unpaidInvoices);
  if (inProgress) return <Spinner size={30} />;
  if (isFailure(errors)) return <Retry onPress={() => dispatch(requestUnpaidInvoices())} />;
  return <Text style={[styles.none, { color: ink() }]}>{strings('RidePasses.emptyListTitle')}</Text>;
}

function InvoiceItem({ invoice, currency }: { invoice: Invoice; currency?: string }) {
  const { invoiceId, title, createdAt, price } = invoice;
  const { BLACK, GRAY, GRAY_400, WHITE } = Colors.colors;
  const dark = { color: inkOn(WHITE, BLACK) };
  const grey = { color: inkOn(WHITE, GRAY) };
  return (
    <View style={[styles.card, { backgroundColor: WHITE, borderColor: GRAY_400 }]}>
      <View style={styles.line}>
        <Text style={[styles.title, dark]}>{title}</Text>
        <Text style={[styles.price, dark]}>{getPriceWithCurrency(price?.grossPrice, currency, 2)}</Text>
      </View>
      {createdAt && <Text style={grey}>{getFormattedDate(createdAt, 'DD.MM.YYYY')}</Text>}
      <View style={[styles.divider, { backgroundColor: GRAY_400 }]} />
      <Text style={[styles.number, grey]}>{invoiceId}</Text>
    </View>
  );
}

function PayForm({ total }: { total: string }) {
  const dispatch = useAppDispatch();
  const isPaying = useAppSelector(getPaymentProgress);
  const pay = () => {
    if (openAlert()) return;
    showAlert({
      title: strings('Balance.confirmation'),
      message: strings('Balance.confirmationText'),
      buttons: [
        { text: strings('Balance.cancel'), style: 'cancel' },
        { text: strings('Balance.pay'), onPress: () => dispatch(payUnpaidInvoices()) },
      ],
    });
  };
  return (
    <View style={styles.footer}>
      <View style={[styles.divider, { backgroundColor: Colors.colors.GRAY_400 }]} />
      <View style={styles.line}>
        <Text style={[styles.total, { color: ink() }]}>TOTAL</Text>
        <Text style={[styles.total, styles.price, { color: ink() }]}>{total}</Text>
      </View>
      <Note text={strings('Balance.invoicePaymentInfo')} />
      <ButtonSubmit text={strings('Balance.pay')} call={pay} disabled={isPaying} inProgress={isPaying} />
    </View>
  );
}

/** How to reach the operator, for when none of the invoices can be charged again. */
function SupportForm() {
  const { email, phone } = useAppSelector(selectSupportMethods);
  const contact = async (link: string) => {
    if (!(await openExternalURL(link))) showAlert({ title: strings('Balance.supportError') });
  };
  return (
    <View style={styles.footer}>
      <Note text={strings('Balance.unableToProcessInfo')} />
      <ButtonSubmit text={strings('Balance.sendMessage')} call={() => contact(`mailto:${email}`)} />
      <ButtonSubmit
        white
        text={strings('Balance.callSupport')}
        call={() => contact(`tel:${phone}`)}
        buttonCustomStyle={styles.borderless}
      />
    </View>
  );
}

const Note = ({ text }: { text: string }) => (
  <View style={styles.note}>
    <View style={[styles.frame, { borderColor: Colors.colors.GRAY_400 }]}>
      <Icon name="info" size={20} color={ink()} />
    </View>
    <Text style={[styles.noteText, { color: ink() }]}>{text.replace(/\n/g, ' ')}</Text>
  </View>
);

export const invoicesScreenOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Balance.unpaidInvoices',
    back: { onPress: () => navigation.navigate('Payment'), testID: InvoicesTestID.backButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  list: { padding: 25, gap: 16 },
  card: { borderWidth: 1, borderRadius: 8, padding: 16 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  title: { flexShrink: 1, maxWidth: 240, fontSize: 16, fontWeight: '700' },
  price: { fontSize: 16, fontWeight: '600', fontVariant: ['tabular-nums'] },
  divider: { height: 1, marginVertical: 12 },
  number: { fontSize: 12 },
  footer: { paddingHorizontal: 25 },
  total: { fontSize: 18, fontWeight: '700' },
  note: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 16 },
  frame: {
    width: 40,
    height: 40,
    borderWidth: 1,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  noteText: { flex: 1 },
  none: { textAlign: 'center' },
  borderless: { borderWidth: 0 },
});
