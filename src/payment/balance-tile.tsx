import { ImageBackground, Pressable, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { useAppNavigation } from '#/foundation/navigation';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { strings } from '#/foundation/texts/translations';
import { type WalletColors, walletColor } from './wallet-colors';

interface BalanceInfoProps {
  credit?: number;
  currency?: string;
  remainingMinutes?: number | null;
  /** Shows the ways to the history and to more credit. */
  button?: boolean;
  /** The button is off, since there is nothing to buy. */
  disabled?: boolean;
  customThemeColors?: WalletColors;
  historyIcon?: string;
}

/** The tile with what the rider has left to ride with. */
export function BalanceInfo({
  credit,
  currency,
  remainingMinutes,
  button = false,
  disabled = false,
  customThemeColors = {},
  historyIcon,
}: BalanceInfoProps) {
  const navigation = useAppNavigation();
  const { ACTIVE_BUTTON, BLACK, GRAY_200, PRIMARY, SUCCESS, WHITE } = Colors.colors;
  const face = { backgroundColor: WHITE };
  const text = { color: inkOn(WHITE, BLACK) };
  const valueColor = inkOn(WHITE, walletColor(customThemeColors, 'BALANCE_VALUE', PRIMARY));
  const creditStr = getPriceWithCurrency(credit, currency, 2);
  const openHistory = () => navigation.navigate('BalanceHistory');
  const openPackages = disabled ? undefined : () => navigation.navigate('Balance');

  const minutes =
    Number(remainingMinutes) > 0 && `${Number(remainingMinutes)} ${strings('Balance.minutesUnit')}`;

  const value =
    Number(remainingMinutes) > 0 ? (
      <BalanceWithMinutes
        creditStr={creditStr}
        remainingMinutes={Number(remainingMinutes)}
        valueColor={valueColor}
      />
    ) : (
      <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.value, { color: valueColor }]}>
        {creditStr}
      </Text>
    );

  if (!button) {
    return (
      <TouchableOpacity
        accessibilityRole={openPackages && 'button'}
        disabled={disabled}
        onPress={openPackages}
        style={[styles.tile, face]}
      >
        <ImageBackground source={Images.paymentBackground} imageStyle={styles.picture} style={styles.content}>
          <Text style={[styles.title, text]}>{strings('Balance.yourBalance')}</Text>
          {value}
        </ImageBackground>
      </TouchableOpacity>
    );
  }
  return (
    <View style={[styles.tile, face]}>
      <ImageBackground source={Images.paymentBackground} imageStyle={styles.picture} style={styles.content}>
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={[strings('Balance.yourBalance'), creditStr, minutes].filter(Boolean).join(', ')}
          onPress={openHistory}
          style={styles.whole}
        >
          <Text style={[styles.title, text]}>{strings('Balance.yourBalance')}</Text>
          {value}
          <Text style={[styles.info, text]}>
            {strings('Balance.balanceInfo')}{' '}
            <Text
              style={{ color: inkOn(WHITE, walletColor(customThemeColors, 'BALANCE_INFO_SUBTEXT', SUCCESS)) }}
            >
              {strings('Balance.balanceInfoGreen')}
            </Text>
          </Text>
        </TouchableOpacity>
        <ButtonSubmit
          text={strings('Payment.addFounds')}
          call={openPackages}
          buttonCustomContainerStyle={styles.add}
          buttonCustomStyle={{
            backgroundColor: walletColor(customThemeColors, 'ADD_FUNDS_BUTTON', ACTIVE_BUTTON),
          }}
        />
      </ImageBackground>
      {/* The whole tile leads there, too: riders who hear the screen needn't hear it twice. */}
      <Pressable aria-hidden hitSlop={12} onPress={openHistory} style={styles.history} tabIndex={-1}>
        <Icon
          name={historyIcon || 'external-link'}
          size={20}
          color={inkOn(WHITE, walletColor(customThemeColors, 'BALANCE_HISTORY_ICON', GRAY_200))}
        />
      </Pressable>
    </View>
  );
}

/** The size of both values. The longer text decides. */
export const pickValueFontSize = (length: number) =>
  [
    [6, 32],
    [8, 28],
    [10, 24],
    [12, 20],
  ].find(([most]) => length <= most)?.[1] ?? 18;

interface BalanceWithMinutesProps {
  creditStr: string;
  remainingMinutes: number;
  valueColor: string;
}

/** Money and free minutes, side by side. */
export function BalanceWithMinutes({ creditStr, remainingMinutes, valueColor }: BalanceWithMinutesProps) {
  const { GRAY, GRAY_200, WHITE } = Colors.colors;
  const fontSize = pickValueFontSize(Math.max(creditStr.length, String(remainingMinutes).length));
  const value = [styles.half, { fontSize, color: valueColor }];
  return (
    <View style={styles.halves}>
      <Text numberOfLines={1} style={value}>
        {creditStr}
      </Text>
      <View style={[styles.divider, { backgroundColor: GRAY_200 }]} />
      <Text numberOfLines={1} style={value}>
        {remainingMinutes}
        <Text style={[styles.unit, { color: inkOn(WHITE, GRAY) }]}> {strings('Balance.minutesUnit')}</Text>
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { borderRadius: 8, marginTop: 20, ...cardShadow },
  content: { minHeight: 195, paddingHorizontal: 20, paddingTop: 20, justifyContent: 'space-between' },
  picture: { width: '100%', height: '100%', borderRadius: 8 },
  whole: { flexGrow: 1, gap: 6 },
  title: { fontSize: 18, fontWeight: '700', paddingEnd: 36 },
  value: { fontSize: 38, fontWeight: '700', fontVariant: ['tabular-nums'] },
  info: { fontSize: 14, fontWeight: '500' },
  add: { width: '100%', marginTop: 8, marginBottom: 16 },
  history: { position: 'absolute', top: 20, end: 20 },
  // With large text on a small phone, the minutes take a line of their own: money is never cut off.
  halves: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', minHeight: 46 },
  half: { flexGrow: 1, fontWeight: '700', fontVariant: ['tabular-nums'] },
  unit: { fontSize: 14, fontWeight: '500' },
  divider: { width: 1, height: 32, marginHorizontal: 12 },
});
