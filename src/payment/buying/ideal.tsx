import { useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectClosestBranch, selectPackageSettings } from '#/backend/auth/selectors';
import { stylesForm } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { Input, ScreenSafeArea, Spinner, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { IDEAL } from '#/foundation/constants';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { postAsyncPayment } from '../actions';
import { type Bank, findBanks } from './banks';

declare module '#/foundation/navigation' {
  interface RouteParams {
    Ideal: { code: string; timePass?: boolean };
  }
}

/** iDEAL wants to know the rider's bank first. A tap on it begins the payment. */
export function Ideal({ route }: { route: RouteOf<'Ideal'> }) {
  const { code: packageCode, timePass } = route.params;
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const branch = useAppSelector(selectClosestBranch);
  const { packagesBranchId } = useAppSelector(selectPackageSettings);
  const isAsking = useAppSelector(({ payment }) => payment.postAsyncPayment.inProgress);
  const [text, setText] = useState('');
  const [chosen, setChosen] = useState('');
  const banks = findBanks(text);

  useBackButton(() => navigation.goBack());
  const choose = ({ issuer }: Bank) => {
    setChosen(issuer);
    dispatch(
      postAsyncPayment({
        branch: branch?.id ?? packagesBranchId,
        packageCode,
        info: issuer,
        pushMethod: IDEAL,
        ...(timePass && { timePass }),
      }),
    );
  };

  const { GRAY, GRAY_400, PRIMARY } = Colors.colors;
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Input
          value={text}
          onChange={setText}
          icon="search"
          iconColor={ink(GRAY)}
          placeholder={strings('Payment.search')}
          placeholderTextColor={ink(GRAY)}
          style={stylesForm(Colors.colors).inputText}
        />
        {banks.map((bank, index) => (
          <TouchableOpacity
            key={bank.id}
            accessibilityRole="button"
            accessibilityLabel={bank.name}
            aria-busy={isAsking && bank.issuer === chosen}
            disabled={isAsking}
            onPress={() => choose(bank)}
            style={[styles.bank, index > 0 && [styles.line, { borderTopColor: GRAY_400 }]]}
          >
            <Text style={[styles.name, { color: ink() }]}>{bank.name}</Text>
            <View style={styles.end}>
              {isAsking && bank.issuer === chosen ? (
                <Spinner />
              ) : (
                <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={ink(PRIMARY)} />
              )}
            </View>
          </TouchableOpacity>
        ))}
      </ScrollView>
    </ScreenSafeArea>
  );
}

const styles = StyleSheet.create({
  content: { padding: 25 },
  bank: { minHeight: 56, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
  name: { flexShrink: 1, fontSize: 16, fontWeight: '500' },
  end: { width: 24, alignItems: 'center' },
});
