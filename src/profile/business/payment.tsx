import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ScreenSafeArea, Spinner, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { getBusinessCreditCards } from '#/payment/actions';
import { PaypalModal } from '#/payment/sources/paypal-modal';
import { CreditCardItem, type PaypalAccount } from '#/payment/sources/source-card';
import { useNavigateToAddNewCard } from '#/payment/use-navigate-to-add-new-card';
import { businessHeader } from './header';
import { selectBusiness } from './selectors';

/**
 * Whether the payment methods are loaded for the first time. While an owner waits for colleagues they are fetched
 * again and again, and only the first time is worth a spinner.
 */
function useFirstLoad(inProgress: boolean) {
  const [isLoaded, setLoaded] = useState(false);
  const wasLoading = useRef(false);
  useEffect(() => {
    if (wasLoading.current && !inProgress) setLoaded(true);
    wasLoading.current = inProgress;
  }, [inProgress]);
  return inProgress && !isLoaded;
}

/** The screen for what pays when colleagues ride for the company. */
export function BusinessPayment() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const navigateToAddNewCard = useNavigateToAddNewCard();
  const userGroupId = useAppSelector(selectBusiness)?.id;
  const { businessCards, inProgress } = useAppSelector(({ payment }) => payment.businessCreditCards);
  const isLoading = useFirstLoad(inProgress) && !businessCards.length;
  const [openedPaypal, openPaypal] = useState<PaypalAccount | null>(null);
  useBackButton(() => navigation.goBack());

  useEffect(() => {
    if (userGroupId) dispatch(getBusinessCreditCards({ userGroupId }));
  }, [userGroupId, dispatch]);

  const { HeadingTwo, paragraph } = stylesHeadings(Colors.colors);
  return (
    <>
      <FormScreen
        footer={
          <ScreenSafeArea style={styles.footer}>
            <ButtonSubmit
              text={strings('BusinessAccount.done')}
              call={() => navigation.navigate('Payment')}
            />
          </ScreenSafeArea>
        }
      >
        <Title accessibilityRole="header" style={HeadingTwo}>
          {strings('BusinessAccount.businessPaymentChoose')}
        </Title>
        <Text style={[paragraph, styles.question]}>{strings('BusinessAccount.businessPaymentHowToPay')}</Text>
        {isLoading ? (
          <Spinner size={40} />
        ) : (
          <>
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              style={styles.carousel}
              contentContainerStyle={styles.cards}
            >
              {businessCards.map((card, index) => (
                <CreditCardItem
                  key={card.id}
                  card={card}
                  index={index}
                  openPaypal={openPaypal}
                  userGroupId={userGroupId}
                />
              ))}
            </ScrollView>
            <TouchableOpacity
              accessibilityRole="button"
              disabled={!userGroupId}
              onPress={() => navigateToAddNewCard({ routeName: 'BusinessPayment', userGroupId })}
              style={styles.add}
            >
              <Icon name="plus" size={20} color={ink()} />
              <Text style={[styles.addText, { color: ink() }]}>
                {strings('BusinessAccount.businessPaymentAddMethodButton')}
              </Text>
            </TouchableOpacity>
            <View>
              <Text style={paragraph}>{strings('BusinessAccount.businessPaymentSwitchMethod')}</Text>
            </View>
          </>
        )}
      </FormScreen>
      <PaypalModal
        isOpen={Boolean(openedPaypal)}
        closeModal={() => openPaypal(null)}
        openedPaypal={openedPaypal}
        userGroupId={userGroupId}
      />
    </>
  );
}

export const businessPaymentNavigationOptions = businessHeader({
  title: 'BusinessAccount.businessProfile',
  back: 'Payment',
});

const SIDE = 30;

const styles = StyleSheet.create({
  question: { marginTop: 12, marginBottom: 20 },
  /** The cards run off the screen's edge, which shows that there are more. */
  carousel: { flexGrow: 0, marginHorizontal: -SIDE },
  cards: { paddingStart: SIDE, paddingVertical: 4 },
  add: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, marginVertical: 8 },
  addText: { flexShrink: 1, fontSize: 16, fontWeight: '600' },
  footer: { paddingHorizontal: SIDE, paddingTop: 12 },
});
