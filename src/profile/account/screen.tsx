import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import {
  selectClosestTermsAndConditions,
  selectCustomer,
  selectCustomerInProgress,
  selectNavigation,
  selectNewsletterOptionsSetting,
} from '#/backend/auth/selectors';
import { resolveCountryDisplay } from '#/components/countries/stored';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { cardShadow } from '#/components/legacy/shadows';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { openTrackingPreferences } from '#/foundation/actions/auth';
import { ConsentService } from '#/foundation/analytics/consent';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { subscribeBackButton } from '#/platform/back-button';
import { openLink } from '#/platform/links';
import { CUSTOMER_FIELD_NAMES, selectProfileFields } from './fields';
import { HelmetPicker } from './helmet-picker';
import { type ProfileRow, profileRows } from './rows';

export const ProfileTestID = createTestIDFactory('profile', {
  screen: 'screen',
  backButton: 'back-button',
  deleteAccountButton: 'delete-account-button',
});

export const editProfileNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Profile.editAccount',
    back: { onPress: () => navigation.goBack(), testID: ProfileTestID.backButton },
  }),
  gestureEnabled: false,
});

export const EditProfile = () => (
  <SafeAreaView edges={['bottom']} style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}>
    <ProfileForm />
  </SafeAreaView>
);

/** What the operator knows of the rider, and what the rider can do about it. */
function ProfileForm() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const isBusy = useAppSelector(selectCustomerInProgress);
  const terms = useAppSelector(selectClosestTermsAndConditions);
  const [isHelmetOpen, setHelmetOpen] = useState(false);
  const [helmetSize, setHelmetSize] = useState<string>();
  const customer = useAppSelector(selectCustomer);
  const rows = profileRows({
    customer,
    fields: useAppSelector(selectProfileFields),
    navigation: useAppSelector(selectNavigation),
    newsletters: useAppSelector(selectNewsletterOptionsSetting),
    country: resolveCountryDisplay(customer.country ?? '').displayCountry,
  });

  // The back button leads to the map even from the screens that this one has opened: who goes back there has
  // done what they came for.
  useEffect(
    () =>
      subscribeBackButton(() => {
        navigation.navigate('Map');
        return true;
      }),
    [navigation],
  );

  const press = ({ field, title, required }: ProfileRow) => {
    if (field === CUSTOMER_FIELD_NAMES.CUSTOMER_HELMETSIZE) setHelmetOpen(true);
    else navigation.navigate('ProfileEditField', { field, header: title, required });
  };
  const browse = (url?: string) => {
    if (url) openLink(url).catch((error) => console.warn('The page could not be opened', error));
  };

  return (
    <ScrollView contentContainerStyle={styles.content} testID={ProfileTestID.screen}>
      {isBusy ? (
        <ActivityIndicator size="large" color={Colors.colors.PRIMARY} style={styles.progress} />
      ) : (
        <>
          {rows.length > 0 && (
            <View style={[styles.card, { backgroundColor: Colors.colors.BACKGROUND }]}>
              {rows.map((row, index) => (
                <View key={row.field}>
                  {index > 0 && <View style={[styles.line, { backgroundColor: Colors.colors.GRAY_400 }]} />}
                  <FieldRow row={row} onPress={() => press(row)} />
                </View>
              ))}
            </View>
          )}
          <LinkRow
            title={strings('Terms.Terms')}
            icon="external-link"
            onPress={() => browse(terms?.termsAndConditionsUrl)}
          />
          <LinkRow
            title={strings('Privacy.headerTitle')}
            icon="external-link"
            onPress={() => browse(terms?.privacyGuidelinesUrl)}
          />
          {ConsentService.isEnabled() && (
            <LinkRow
              title={strings('Profile.trackingPreferences')}
              icon="shield"
              onPress={() => dispatch(openTrackingPreferences())}
            />
          )}
          <LinkRow
            title={strings('Profile.deleteAccount')}
            description={strings('Profile.deleteAccountDescription')}
            icon="trash"
            color={Colors.colors.DANGER}
            onPress={() => navigation.navigate('DeleteAccount')}
            testID={ProfileTestID.deleteAccountButton}
          />
        </>
      )}
      {isHelmetOpen && (
        <HelmetPicker
          chosen={helmetSize}
          onClose={(size = helmetSize) => {
            setHelmetSize(size);
            setHelmetOpen(false);
          }}
        />
      )}
    </ScrollView>
  );
}

function FieldRow({ row, onPress }: { row: ProfileRow; onPress(): void }) {
  const { field, title, value, isEditable } = row;
  const canPress = isEditable || field === CUSTOMER_FIELD_NAMES.CUSTOMER_HELMETSIZE;
  return (
    <TouchableOpacity
      accessibilityRole={canPress ? 'button' : undefined}
      accessibilityLabel={`${title} ${value}`.trim()}
      disabled={!canPress}
      onPress={onPress}
      style={styles.row}
      testID={`profile-${field}-row`}
    >
      <View style={styles.texts}>
        <Text style={[styles.title, { color: ink() }]}>{title}</Text>
        <Text style={[styles.value, { color: ink(Colors.colors.GRAY_700) }]}>{value}</Text>
      </View>
      {isEditable && <Icon name={isRtlSet() ? 'left-arrow' : 'right-arrow'} size={25} color={ink()} />}
    </TouchableOpacity>
  );
}

interface LinkRowProps {
  title: string;
  description?: string;
  icon: string;
  color?: string;
  onPress(): void;
  testID?: string;
}

const LinkRow = ({
  title,
  description,
  icon,
  color = Colors.colors.BLACK,
  onPress,
  testID,
}: LinkRowProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    onPress={onPress}
    style={[styles.card, styles.row, { backgroundColor: Colors.colors.BACKGROUND }]}
    testID={testID}
  >
    <View style={styles.texts}>
      <Text style={[styles.title, { color: ink(color) }]}>{title}</Text>
      {description && (
        <Text style={[styles.value, { color: ink(Colors.colors.GRAY_700) }]}>{description}</Text>
      )}
    </View>
    <Icon name={icon} size={22} color={ink(color)} />
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { flexGrow: 1, gap: 12, padding: 20 },
  progress: { marginTop: 60 },
  card: { borderRadius: 8, ...cardShadow },
  line: { width: '90%', height: 1, alignSelf: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, padding: 16 },
  texts: { flex: 1, gap: 4 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '600' },
  value: { fontSize: 14, lineHeight: 19 },
});
