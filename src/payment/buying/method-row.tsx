import type { ReactNode } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, TouchableOpacity, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Spinner, Text } from '#/components/legacy';
import { brandInk } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';

interface MethodRowProps {
  /** The method's logo. Without one, the row shows the icon of a card. */
  logo?: ImageSourcePropType;
  /** Takes the place of the logo. */
  picture?: ReactNode;
  label: string;
  onPress(): void;
  isDisabled?: boolean;
  /** The rider is paying with this method right now. */
  isPaying?: boolean;
  testID?: string;
}

/** A way to pay, on the screens that let the rider choose one. */
export function MethodRow({
  logo,
  picture,
  label,
  onPress,
  isDisabled = false,
  isPaying = false,
  testID,
}: MethodRowProps) {
  const { cardSignUp, cardText, paymentOptionText } = paymentStyles(Colors.colors);
  const drawn = logo ? (
    <Image source={logo} resizeMode="contain" style={styles.logo} />
  ) : (
    <Icon name="credit-card" size={20} color={Colors.colors.BLACK} />
  );
  return (
    <TouchableOpacity
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={isPaying}
      disabled={isDisabled || isPaying}
      onPress={onPress}
      style={cardSignUp}
      testID={testID}
    >
      <View style={[cardText, styles.start]}>
        <View style={styles.picture}>{picture ?? drawn}</View>
        <Text style={[paymentOptionText, styles.label]}>{label}</Text>
      </View>
      {isPaying && <Spinner />}
      {!isPaying && !isDisabled && (
        <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={20} color={brandInk()} />
      )}
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  start: { flexShrink: 1, gap: 12 },
  picture: { width: 40, height: 24, alignItems: 'center', justifyContent: 'center' },
  logo: { width: 40, height: 24 },
  label: { flexShrink: 1 },
});
