/*
 * Draws a coloured box with the first obstacle that `selectObstacle` finds, and below it the
 * rider's email or phone number. Pressing the box reports the tap and dispatches `redirection`,
 * except for a rider whose licence is rejected, who gets neither the redirection nor the arrow
 * that promises it.
 */
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn, mix } from '#/design/tokens/colors';
import { redirection } from '#/foundation/actions/auth';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { forwardArrow } from './forward-arrow';
import { selectIsLicenceRejected, selectObstacle } from './status';
import { reportTap } from './taps';

/** What still keeps the rider from renting, with the way to settle it, and how the operator reaches the rider. */
export function ProfileStatus() {
  const dispatch = useAppDispatch();
  // Undefined when nothing is in the way; then the box is left out and the contact line stands
  // alone.
  const obstacle = useAppSelector(selectObstacle);
  // A rejected licence is a matter for the operator's support.
  const isStuck = useAppSelector(selectIsLicenceRejected);
  const { email, phone } = useAppSelector(selectCustomer);
  // Follows the operator's login setting, not which of the two the customer record happens to
  // hold.
  const isKnownByEmail = useAppSelector(({ auth }) => auth.settings.logins.email);
  const { ORANGE_200, GRAY_700, BACKGROUND } = Colors.colors;
  // The text colour is worked out from this mixed background, so the two have to change together.
  const backgroundColor = mix(BACKGROUND, WARNING, 0.2);
  const color = inkOn(backgroundColor, ORANGE_200);

  // The tap is reported even when nothing follows it. `isStuck` doesn't depend on which obstacle
  // is shown: with a profile step pending and a rejected licence, the box names the profile and
  // still leads nowhere.
  const settle = () => {
    reportTap('profile_status');
    if (!isStuck) dispatch(redirection());
  };

  return (
    <View style={styles.status}>
      {obstacle && (
        <TouchableOpacity
          accessibilityRole="button"
          onPress={settle}
          style={[styles.box, { backgroundColor }]}
        >
          <Text style={[styles.description, { color }]}>{strings(obstacle.description)}</Text>
          <View style={styles.row}>
            <Text style={[styles.title, { color }]}>{strings(obstacle.title)}</Text>
            {!isStuck && <Icon name={forwardArrow()} size={30} color={color} />}
          </View>
        </TouchableOpacity>
      )}
      <Text style={[styles.contact, { color: GRAY_700 }]}>{isKnownByEmail ? email : phone}</Text>
    </View>
  );
}

/**
 * Read when the component renders, after the module has loaded, so it may stand below its use.
 */
const WARNING = '#FF8853';

/**
 * `flexShrink` on the title lets a long text wrap instead of pushing the arrow out of the row.
 */
const styles = StyleSheet.create({
  status: { width: '90%', alignSelf: 'center', gap: 12 },
  box: { borderRadius: 6, padding: 12, gap: 4 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  description: { fontSize: 14, lineHeight: 20 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: '700', flexShrink: 1 },
  // The phone number reads from left to right in every language.
  contact: { fontSize: 14, alignSelf: 'flex-start', writingDirection: 'ltr' },
});
