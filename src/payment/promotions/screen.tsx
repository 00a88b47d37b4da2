import { useEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { stylesForm } from '#/components/forms';
import { ButtonSubmit, Input, Retry, ScreenSafeArea, Spinner, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isFailure } from '#/foundation/failure';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { Voucher } from '#/foundation/records';
import { type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { decodeQueryValue } from '#/foundation/urls';
import { currentAppState, subscribeAppState } from '#/platform/app-state';
import { getVouchers, redeemVoucher } from '../products/vouchers';
import { PromotionItem } from './item';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** What a link brings. A name without a value is true. */
    Promotions:
      | { code?: string | boolean | null; ref?: string | boolean | null; initialRoute?: unknown }
      | undefined;
  }
}

export const PromotionsTestID = createTestIDFactory('promotions', {
  screen: 'screen',
  closeButton: 'close-button',
  voucherInput: 'voucher-input',
  applyButton: 'apply-button',
});

/** Whether the rider is in their home country: codes count for the branch there. */
const selectIsAtHome = ({ auth }: RootState) =>
  auth.checkIfUserIsInHomeCountry.isRoamingChecked && !auth.checkIfUserIsInHomeCountry.isUserInRoaming;

/** A code that came with a link is redeemed once, as soon as the rider looks at the app. */
function useLinkedCode({ params = {} }: RouteOf<'Promotions'>) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const latest = useRef(() => {});
  latest.current = () => {
    const { code, ref } = params;
    if (currentAppState() !== 'active' || typeof code !== 'string' || !code) return;
    dispatch(
      redeemVoucher({
        voucherCode: decodeQueryValue(code),
        source: 'deeplink',
        ...(typeof ref === 'string' && ref && { ref }),
      }),
    );
    navigation.setParams({ code: null, ref: null, initialRoute: null });
  };
  useEffect(() => {
    latest.current();
    return subscribeAppState(() => latest.current());
  }, []);
}

/** Where riders redeem codes, and see what they got for them. */
export function PromotionsComponent({ route }: { route: RouteOf<'Promotions'> }) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const { voucher: vouchers, errors, inProgress } = useAppSelector(({ voucher }) => voucher.getVoucher);
  const isAtHome = useAppSelector(selectIsAtHome);

  const load = () => dispatch(getVouchers({ page: 0 }));
  useBackButton(() => navigation.navigate('Map'));
  useEffect(() => {
    track(AnalyticsEvent.ProductListViewed, { listSurface: 'promotion' });
    load();
  }, []);
  useLinkedCode(route);

  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={PromotionsTestID.screen}>
      {isAtHome && <CodeForm />}
      {inProgress ? (
        <Spinner size={40} color={ink()} style={styles.progress} />
      ) : vouchers.length > 0 ? (
        <Vouchers vouchers={vouchers} isFirst={!isAtHome} />
      ) : (
        isFailure(errors) && (
          <View style={styles.form}>
            <Retry onPress={load} />
          </View>
        )
      )}
    </ScreenSafeArea>
  );
}

function CodeForm() {
  const dispatch = useAppDispatch();
  const isRedeeming = useAppSelector(({ voucher }) => voucher.redeemVoucher.inProgressRedeem);
  const [voucherCode, setVoucherCode] = useState('');
  return (
    <View style={styles.form}>
      <Input
        value={voucherCode}
        onChange={setVoucherCode}
        editable={!isRedeeming}
        placeholder={strings('Promotions.enterPromo')}
        placeholderTextColor={ink(Colors.colors.GRAY)}
        style={stylesForm(Colors.colors).inputText}
        testID={PromotionsTestID.voucherInput}
      />
      <ButtonSubmit
        text={strings('Promotions.apply')}
        call={() => dispatch(redeemVoucher({ voucherCode, source: 'manual' }))}
        disabled={isRedeeming || !voucherCode.trim()}
        inProgress={isRedeeming}
        testID={PromotionsTestID.applyButton}
      />
    </View>
  );
}

const Vouchers = ({ vouchers, isFirst }: { vouchers: Voucher[]; isFirst: boolean }) => (
  <FlatList
    data={vouchers}
    keyExtractor={({ id }, index) => `${id}-${index}`}
    renderItem={({ item }) => (item ? <PromotionItem data={item} /> : null)}
    ListHeaderComponent={
      <Title
        accessibilityRole="header"
        style={[styles.heading, { marginTop: isFirst ? 10 : 40, color: ink() }]}
      >
        {strings('Promotions.myPromotions')}
      </Title>
    }
    contentContainerStyle={styles.list}
  />
);

const styles = StyleSheet.create({
  form: { paddingHorizontal: 25, paddingTop: 16, gap: 12 },
  progress: { marginTop: 40 },
  heading: { fontSize: 18, fontWeight: '700', marginBottom: 16 },
  list: { paddingHorizontal: 25, paddingBottom: 50 },
});
