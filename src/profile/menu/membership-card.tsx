/*
 * Draws a card in the menu that leads to the membership card screens, provided that the operator's
 * navigation settings switch it on. SettingRestricted puts that question through its checker, and
 * NavigationCard below only draws what it is given. A tap is reported first and then opens the
 * route through NavigationService, so the card needs no navigation hook.
 */
import { TouchableOpacity, View } from 'react-native';
import { SettingRestricted, Settings } from '#/components/settings';
import { Icon, Text, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { NavigationService } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { forwardArrow } from './forward-arrow';
import { reportTap } from './taps';

/**
 * The card in the menu that asks for a membership card, where the operator has discounts for members of something
 * else, such as a university.
 */
export const MembershipCardNavigationCard = () => (
  <SettingRestricted type={Settings.NAVIGATION} checker={({ membershipCard }) => membershipCard}>
    <NavigationCard
      icon="driving-license"
      title={strings('membershipCard.drawerMenuItem.title')}
      subtitle={strings('membershipCard.drawerMenuItem.description')}
      onPress={() => {
        reportTap('membership_card');
        NavigationService.navigate('MembershipCardNavigator');
      }}
    />
  </SettingRestricted>
);

/**
 * Takes finished texts, unlike the menu's entries, which carry keys: the caller translates.
 */
interface NavigationCardProps {
  icon: string;
  title: string;
  subtitle: string;
  onPress(): void;
}

/**
 * The texts take up the width that the two icons leave, which keeps the arrow at the far end and
 * lets a long subtitle wrap.
 */
function NavigationCard({ icon, title, subtitle, onPress }: NavigationCardProps) {
  const styles = useThemedStyles(stylesFn);
  return (
    <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.card}>
      <Icon name={icon} />
      <View style={styles.texts}>
        <Text type="heading" size={6}>
          {title}
        </Text>
        <Text color="text.400">{subtitle}</Text>
      </View>
      <Icon name={forwardArrow()} />
    </TouchableOpacity>
  );
}

/**
 * Built from the theme, so spacing, corners and colours follow it. The card is centred at 90% of
 * the width, which leaves 5% free on either side.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing, borderRadius } }) => ({
  card: {
    width: '90%',
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.sm,
    borderWidth: 1,
    // The card brings its own colours: the menu may be dark while this theme isn't.
    backgroundColor: contextual.background[0],
    borderColor: contextual.text[300],
    borderRadius: borderRadius.xs,
  },
  texts: { flex: 1 },
}));
