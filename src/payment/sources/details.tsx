/*
 * Shows one payment source in full and lets the rider remove it or make it the default. The source
 * itself comes from the store, where it must be put before this screen is opened; the route only
 * tells whether it belongs to a business account. Both changes are dispatched through
 * useSourceChanges, and their progress and failures come back through the payment state: progress
 * disables the delete button, and a failure turns the switch off again.
 */
import { useEffect, useState } from 'react';
import { ImageBackground, ScrollView, StyleSheet, Switch, View } from 'react-native';
import { ButtonSubmit, ScreenSafeArea, Text } from '#/components/legacy';
import { buttonInk, ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { isFailure } from '#/foundation/failure';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { PaymentSource } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { useSourceChanges } from './use-source-changes';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /**
     * Without a group id, or without params at all, the source is the rider's own.
     */
    CreditCardDetails: { userGroupId?: number | null } | undefined;
  }
}

/** The expiry date as "03/27"; empty for what never expires. */
export const createValidMonthYear = (month?: number, year?: number | string) =>
  month && year ? `${String(month).padStart(2, '0')}/${String(year).slice(-2)}` : '';

/** One payment method. The one that pays by default can be neither removed nor chosen again. */
export function CreditCardDetails({ route }: { route: RouteOf<'CreditCardDetails'> }) {
  const navigation = useAppNavigation();
  // A snapshot from when the details were opened: reloading the lists changes neither the card nor
  // defaultParam.
  const { card, defaultParam } = useAppSelector(({ payment }) => payment.cardDetails);
  // The group id decides whether the two changes go to the business account or to the rider's own
  // sources.
  const { isDeleting, remove, makeDefault } = useSourceChanges(route.params?.userGroupId);
  const { id = '' } = card;
  useBackButton(() => navigation.navigate('Payment'));
  return (
    <ScreenSafeArea style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}>
      <ScrollView contentContainerStyle={styles.content}>
        <CardPicture card={card} />
        {!defaultParam && (
          <SwitchComponent id={id} defaultValue={false} callSetDefaultPayment={() => makeDefault(id)} />
        )}
      </ScrollView>
      {!defaultParam && (
        <ButtonSubmit
          white
          text={strings('PaymentDetail.delete')}
          call={() => remove(id)}
          disabled={isDeleting}
          inProgress={isDeleting}
          buttonCustomContainerStyle={styles.delete}
        />
      )}
    </ScreenSafeArea>
  );
}

/**
 * Draws the source as a card in the primary colour, with text in an ink chosen for that colour.
 * Details that are missing are left out: a source without last4 gets no number line, and one
 * without an expiry month or year gets an empty date, which fact then skips.
 */
function CardPicture({ card }: { card: Partial<PaymentSource> }) {
  const { PRIMARY } = Colors.colors;
  const { brand = '', last4, owner, expMonth, expYear } = card;
  const color = { color: buttonInk(PRIMARY) };
  // The width is a flex share. The holder with 2 and the date with 1 split the row about two to
  // one; when one is missing, the other takes the whole row.
  const fact = (label: string, value: string | undefined, width: number) =>
    value ? (
      <View style={{ flex: width }}>
        <Text style={[styles.label, color]}>{label}</Text>
        <Text numberOfLines={1} style={[styles.fact, color]}>
          {value}
        </Text>
      </View>
    ) : null;
  // The rounding is given to both the image and its container, since the image is a separate layer
  // that wouldn't follow the container's corners.
  return (
    <ImageBackground
      source={Images.cardDetailsBackground}
      imageStyle={[styles.round, styles.cover]}
      style={[styles.picture, styles.round, { backgroundColor: PRIMARY }]}
    >
      <Text style={[styles.brand, color]}>{textOr(`Payment.cardTypes.${brand}`, brand)}</Text>
      {last4 && <Text style={[styles.number, color]}>{`XXXX   XXXX   XXXX   ${last4}`}</Text>}
      <View style={styles.facts}>
        {fact(strings('Payment.cardHolder'), owner, 2)}
        {fact(strings('Payment.monthYear'), createValidMonthYear(expMonth, expYear), 1)}
      </View>
    </ImageBackground>
  );
}

interface SwitchComponentProps {
  /**
   * Not handed to the callback; a change of it tells the switch that it now stands for another
   * source.
   */
  id: string;
  defaultValue: boolean;
  /**
   * Called once the switch has been turned on. It reports nothing back: a failure arrives through
   * the payment state.
   */
  callSetDefaultPayment(): void;
}

/**
 * The switch that makes a method the default. It can only be switched on, and goes back when the operator refuses.
 */
export function SwitchComponent({ id, defaultValue, callSetDefaultPayment }: SwitchComponentProps) {
  // Kept here so that the switch moves at once, before the operator has answered.
  const [isOn, setIsOn] = useState(defaultValue);
  // Looks at both requests, since the switch doesn't know whose source it is for. The stored
  // errors object itself is returned, not a new one, so the result stays the same between
  // unrelated store updates.
  const errors = useAppSelector(({ payment }) =>
    [payment.setPaymentDefault, payment.setBusinessPaymentDefault].map((one) => one.errors).find(isFailure),
  );
  const { BLACK_500, SUCCESS, WHITE } = Colors.colors;
  const label = strings('PaymentDetail.setDefault');

  // Puts the switch back when the screen turns to another source. It stands before the effect for
  // errors, so when both run, a failure has the last word.
  useEffect(() => setIsOn(defaultValue), [id, defaultValue]);
  // Runs when the errors change. The reducer empties them as a new attempt begins, which is why a
  // second refusal in a row is noticed too.
  useEffect(() => {
    if (errors) setIsOn(false);
  }, [errors]);

  return (
    <View style={styles.switch}>
      <Switch
        accessibilityLabel={label}
        disabled={isOn}
        onValueChange={() => {
          // The new value needn't be read: the switch is disabled while it is on, so a press can
          // only mean on. That also keeps a second press from sending the change twice.
          setIsOn(true);
          callSetDefaultPayment();
        }}
        thumbColor={WHITE}
        {...{ activeThumbColor: WHITE }}
        trackColor={{ false: BLACK_500, true: SUCCESS }}
        value={isOn}
      />
      <Text style={[styles.switchText, { color: ink() }]}>{label}</Text>
    </View>
  );
}

/**
 * With the swipe turned off, the screen is left by its buttons. The one in the header goes one
 * step back, whereas the handler given to useBackButton goes to the Payment screen.
 */
export const creditCardDetailsNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'Payment.paymentDetails', back: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

/**
 * The picture keeps the proportions of a card at any width: 340 wide gives 214 high. The number is
 * written left to right even where the language runs the other way.
 */
const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { padding: 10 },
  round: { borderRadius: 8 },
  cover: { width: '100%', height: '100%' },
  picture: { aspectRatio: 340 / 214, padding: '8%', justifyContent: 'space-between' },
  brand: { fontSize: 28, fontWeight: '700', fontStyle: 'italic' },
  number: { fontSize: 18, letterSpacing: 2, writingDirection: 'ltr' },
  facts: { flexDirection: 'row', gap: 12 },
  label: { fontSize: 9 },
  fact: { fontSize: 17 },
  switch: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    marginTop: 24,
    marginHorizontal: 10,
  },
  switchText: { flexShrink: 1, fontSize: 16, fontWeight: '500' },
  delete: { width: '94%', alignSelf: 'center', marginBottom: 10 },
});
