import { useState } from 'react';
import { ScrollView, StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { selectBooking, selectRentalSettings } from '#/backend/auth/selectors';
import { BookingDialogTestID } from '#/bookings/booking-dialog-test-ids';
import { Icon } from '#/components/icon-font';
import { Text, Title } from '#/components/legacy';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import type { ScreenProps } from '#/components/legacy/screen-header';
import { Picture } from '#/design';
import { ariaState } from '#/design/accessibility';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { FIRST_SECTION, SECOND_SECTION_TYPE } from '#/foundation/constants';
import { getState, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { descriptionOf, type Feature, featuresOf, useChosenCategory } from './category';
import { stepHeader } from './header';
import { closeDialog, returnToSection, useStep } from './leaving';
import { BookingDialogStatus, floatingBar } from './status-bar';

const CategoryTitle = () => <HeaderTitle>{useChosenCategory()?.name}</HeaderTitle>;

export const vehicleFeaturesNavigationOptions = ({ navigation }: ScreenProps) =>
  stepHeader({
    title: <CategoryTitle />,
    back() {
      const { bookingVehicleTypeScreen } = selectBooking(getState()).properties ?? {};
      returnToSection(bookingVehicleTypeScreen ? SECOND_SECTION_TYPE : FIRST_SECTION);
      navigation.goBack();
    },
    close: () => closeDialog('VehicleFeatures'),
  });

type Tab = 'features' | 'description';

/** What there is to know about the chosen kind of vehicle. */
export function VehicleFeatures() {
  const { width, height } = useWindowDimensions();
  const category = useChosenCategory();
  const street = useAppSelector(({ map }) => map.selectedBranch.contactInfo?.address?.street);
  const { showAdditionsScreen } = useAppSelector(selectRentalSettings);
  const features = featuresOf(category);
  const description = descriptionOf(category);
  const [tab, setTab] = useState<Tab>(features.length ? 'features' : 'description');
  useStep('VehicleFeatures');
  const color = { color: ink() };
  const heading = `${strings(`Bookings.featuresAndDescription.${features.length ? 'features' : 'description'}`)}:`;
  return (
    <SafeAreaView
      edges={['bottom']}
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={BookingDialogTestID.featuresScreen}
    >
      {street ? (
        <View style={styles.place}>
          <Icon name="map-pin" size={16} color={ink()} />
          <Text style={[styles.street, color]}>{street}</Text>
        </View>
      ) : null}
      {category?.appProperties?.image ? (
        <Picture
          source={category.appProperties.image}
          contentFit="contain"
          priority="high"
          style={[styles.picture, { width: width * 0.6, height: height * 0.3 }]}
        />
      ) : null}
      <View style={styles.titles}>
        {features.length && description ? (
          <Tabs tab={tab} onSelect={setTab} />
        ) : (
          <Title accessibilityRole="header" style={[styles.title, color]}>
            {heading}
          </Title>
        )}
      </View>
      <ScrollView contentContainerStyle={styles.content}>
        {tab === 'features' ? (
          <FeatureList features={features} />
        ) : (
          <Text style={[styles.description, color]}>{description}</Text>
        )}
      </ScrollView>
      <BookingDialogStatus
        nextScreen={showAdditionsScreen ? 'AddAdditions' : 'InfoSection'}
        customContainerStyles={floatingBar}
      />
    </SafeAreaView>
  );
}

export const FeatureList = ({ features }: { features: Feature[] }) =>
  features.map(({ icon, title }, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: operators may write two alike
    <View key={index} style={styles.feature}>
      <Icon name={icon && Icon.hasIcon(icon) ? icon : 'car'} size={16} color={ink()} />
      <Text style={[styles.featureText, { color: ink() }]}>{title}</Text>
    </View>
  ));

function Tabs({ tab, onSelect }: { tab: Tab; onSelect(tab: Tab): void }) {
  const { BLACK_100, COLORMODE, GRAY_700, WHITE } = Colors.colors;
  const face = COLORMODE ? WHITE : BLACK_100;
  const one = (name: Tab) => (
    <TouchableOpacity
      accessibilityRole="tab"
      {...ariaState({ selected: tab === name })}
      onPress={() => onSelect(name)}
      style={styles.tab}
    >
      <Text
        numberOfLines={1}
        style={[
          styles.tabText,
          { color: inkOn(face, tab === name ? (COLORMODE ? BLACK_100 : WHITE) : GRAY_700) },
        ]}
      >
        {strings(`Bookings.featuresAndDescription.${name}`)}
      </Text>
    </TouchableOpacity>
  );
  return (
    <View accessibilityRole="tablist" style={[styles.tabs, { backgroundColor: face }]}>
      {one('features')}
      <View style={[styles.divider, { backgroundColor: GRAY_700 }]} />
      {one('description')}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  place: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, padding: 12 },
  street: { flexShrink: 1, fontSize: 14, fontWeight: '500' },
  picture: { alignSelf: 'center' },
  titles: { width: '80%', alignSelf: 'center', marginVertical: 12 },
  title: { fontSize: 16, fontWeight: '700' },
  tabs: { flexDirection: 'row', alignItems: 'center', borderRadius: 8 },
  tab: { flex: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8 },
  tabText: { fontSize: 13, fontWeight: '700' },
  divider: { width: 1, height: 20 },
  content: { width: '80%', alignSelf: 'center', gap: 12, paddingTop: 8, paddingBottom: 130 },
  feature: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  featureText: { flexShrink: 1, fontSize: 16 },
  description: { fontSize: 16, lineHeight: 22 },
});
