import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import {
  selectAllSettings,
  selectCustomer,
  selectPackageSettings,
  selectPayment,
} from '#/backend/auth/selectors';
import { ButtonSubmit, Retry, ScreenSafeArea, Spinner } from '#/components/legacy';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isFailure } from '#/foundation/failure';
import { useAppNavigation } from '#/foundation/navigation';
import type { ProductPackage } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { getDefaultBalance } from '#/foundation/texts/payment-labels';
import { getCreditCards } from '../../actions';
import { BalanceInfo } from '../../balance-tile';
import { askToBuy } from '../../buying/ask-to-buy';
import { takesPushPayments } from '../../buying/paying-methods';
import { selectIsCardAwaited, selectLacksCard } from '../../state';
import {
  buyPackage,
  getPackages,
  selectIsBuying,
  selectPackages,
  selectPackagesInProgress,
} from '../packages';
import { type ProductColors, productColor, selectProductColors } from './benefit';
import { buyLabel } from './offer';
import { PackagesView } from './packages-view';
import { PackagesTestID } from './test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    AllPayments: { selectedPackage: ProductPackage };
  }
}

/** Where riders add credit or minutes to their balance. */
export function Balance() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const colors = useAppSelector(selectProductColors);
  const methods = useAppSelector(selectPayment);
  const { packagesBranchId } = useAppSelector(selectPackageSettings);
  const lacksCard = useAppSelector(selectLacksCard);
  const isCardAwaited = useAppSelector(selectIsCardAwaited);
  const hasPackages = useAppSelector((state) => selectPackages(state).length > 0);
  const isLoading = useAppSelector(selectPackagesInProgress);
  const hasFailed = useAppSelector(({ packages }) => isFailure(packages.getPackages.errors));
  const isBusy = useAppSelector(selectIsBuying) || isCardAwaited;
  const [selected, setSelected] = useState<ProductPackage>();

  useBackButton(() => navigation.goBack());
  useEffect(() => {
    track(AnalyticsEvent.ProductListViewed, { listSurface: 'package' });
    dispatch(getCreditCards());
    dispatch(getPackages());
  }, []);

  const buy = async (selectedPackage: ProductPackage) => {
    if (methods.applePay || takesPushPayments(methods)) {
      navigation.navigate('AllPayments', { selectedPackage });
      return;
    }
    if (lacksCard) {
      navigation.navigate('AddCreditCard', { routeName: 'Payment' });
      return;
    }
    const packageToBuy = { branchId: packagesBranchId, packageCode: selectedPackage.code };
    if (await askToBuy()) dispatch(buyPackage({ packageToBuy }));
  };

  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={PackagesTestID.screen}>
      <ScrollView contentContainerStyle={styles.content}>
        <OwnBalance colors={colors} />
        {isLoading && !hasPackages ? (
          <Spinner />
        ) : hasFailed && !hasPackages ? (
          <Retry onPress={() => dispatch(getPackages())} />
        ) : (
          <PackagesView selectedPackage={selected} setPackage={setSelected} customThemeColors={colors} />
        )}
      </ScrollView>
      {hasPackages && selected && (
        <ButtonSubmit
          text={buyLabel(selected)}
          call={() => buy(selected)}
          disabled={isBusy}
          inProgress={isBusy}
          buttonCustomStyle={
            !isBusy && {
              backgroundColor: productColor(colors, 'BUY_PACKAGE_BUTTON', Colors.colors.ACTIVE_BUTTON),
            }
          }
          buttonCustomContainerStyle={styles.buy}
        />
      )}
    </ScreenSafeArea>
  );
}

function OwnBalance({ colors }: { colors: ProductColors }) {
  const { balances } = useAppSelector(selectCustomer);
  const isHidden = useAppSelector((state) => selectAllSettings(state).wallet.hideBalance);
  const balance = getDefaultBalance(balances) ?? balances?.[0];
  if (!balance || isHidden) return null;
  return (
    <BalanceInfo
      disabled
      credit={balance.value}
      currency={balance.currency}
      remainingMinutes={balance.remainingMinutesValue}
      customThemeColors={{ BALANCE_VALUE: colors.BALANCE_VALUE }}
    />
  );
}

export const balanceNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({
    title: 'Balance.headerTitle',
    back: { onPress: () => navigation.goBack(), testID: PackagesTestID.backButton },
    close: { onPress: () => navigation.navigate('Map'), testID: PackagesTestID.closeButton },
  });

const styles = StyleSheet.create({
  content: { paddingHorizontal: 25, paddingBottom: 32 },
  buy: { marginHorizontal: 25, marginBottom: 15 },
});
