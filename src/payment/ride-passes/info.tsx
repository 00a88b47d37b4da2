/*
 * Draws the top of a pass's screen: the icon, the name as a header, and up to two grey texts below
 * it. It keeps no state and fetches nothing, so it shows the pass exactly as its caller hands it
 * over.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import type { RidePass } from '../products/packages';

/** What a pass is called, and what the operator says about it. */
export function RidePassInfo({ ridePass }: { ridePass: RidePass }) {
  const { name, description, invoiceDescription } = ridePass;
  // Shared by both texts. Either is left out when missing or empty, so no blank line takes up the
  // column's gap.
  const grey = [styles.text, { color: ink(Colors.colors.GRAY_700) }];
  return (
    <View style={styles.info}>
      <Icon name="ride-pass" size={56} color={ink()} />
      <Text accessibilityRole="header" style={[styles.name, { color: ink() }]}>
        {name}
      </Text>
      {description ? <Text style={grey}>{description}</Text> : null}
      {invoiceDescription ? <Text style={grey}>{invoiceDescription}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  info: { alignItems: 'center', gap: 10, marginTop: 16, marginBottom: 24 },
  name: { fontSize: 22, fontWeight: '700', textAlign: 'center' },
  text: { fontSize: 15, lineHeight: 21, textAlign: 'center' },
});
