/*
 * Shows one station's address, opening hours and directions, with a button that chooses it.
 * StationDetails loads the station by its id and leaves to its caller what choosing means and
 * which page frame is drawn. StationDetailsScreen, the route for any station, supplies a frame
 * with its own header and opens the booking flow on choosing. The station goes to onSelect only
 * once it has loaded, so callers get a whole Branch and never just an id.
 */
import type { ComponentProps, ComponentType, ReactNode } from 'react';
import { View } from 'react-native';
import { useGetBranchByIdQuery } from '#/backend/queries';
import { getBranchAddress } from '#/bookings/places';
import { HeadedPage, Page } from '#/components/layouts';
import {
  Button,
  Container,
  Icon,
  type IconName,
  PressableWithScale,
  StyleSheet,
  Text,
  useStyles,
} from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { getMapDirections } from '#/foundation/places/position';
import type { Branch } from '#/foundation/records';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { useOpenBookingFlow } from './open-booking-flow';
import { OpeningHoursTable } from './opening-hours-table';

/**
 * Adds this screen to the app's route types by declaration merging. RouteOf<'StationDetails'> and
 * its branchId are typed through this entry, so a change of the parameters belongs here.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    StationDetails: { branchId: number };
  }
}

export const StationDetailsTestID = createTestIDFactory('station-details', {
  screen: 'screen',
  closeButton: 'close-button',
  openingHoursSection: 'opening-hours-section',
  selectStationButton: 'select-station-button',
});

interface SectionProps {
  icon: IconName;
  title: string;
  testID?: string;
  children: ReactNode;
}

/**
 * The children stand below the title row, and testID marks the whole block. The title takes the
 * width that the icon leaves, so a long one wraps instead of running out of the row.
 */
export function Section({ icon, title, testID, children }: SectionProps) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.section} testID={testID}>
      <View style={styles.title}>
        <Icon name={icon} size="5" color="icon.sub" />
        <Text accessibilityRole="header" variant="label.medium" style={styles.titleText}>
          {title}
        </Text>
      </View>
      {children}
    </View>
  );
}

interface Props {
  branchId: number;
  selectTitle: string;
  /**
   * For a station that may be looked at but not chosen. Directions still work.
   */
  selectDisabled?: boolean;
  onSelect(station: Branch): void;
  /** Draws the page where the navigator draws no header. */
  frame?: ComponentType<ComponentProps<typeof Page>>;
}

/** Where a station is, when it is open, and how to get in. */
export function StationDetails({
  branchId,
  selectTitle,
  selectDisabled = false,
  onSelect,
  frame: Frame = Page,
}: Props) {
  const styles = useStyles(sheet);
  const { track } = useAnalytics();
  // currentData is undefined while another id is loading, where `data` would still hold the
  // previous station. The button could then choose the wrong one. isFetching is also true during a
  // retry, so the loading state shows again.
  const { currentData: station, isFetching, isError, error, refetch } = useGetBranchByIdQuery(branchId);
  // The empty object lets both fields be read as undefined until the station has loaded.
  const { contactInfo, position } = station ?? {};
  const address = contactInfo ? getBranchAddress(contactInfo) : '';
  // May be missing even for a loaded station. The section with the hours is drawn anyway and the
  // table gets undefined, whereas the guidelines further down vanish with their title when there
  // is no text.
  const hours = station?.openingInformation;

  // Handed to the frame and not put inside the Container, so the buttons don't depend on its
  // loading and error states. Until there is something to act on they are disabled: directions
  // need a position, choosing needs the station.
  const footer = (
    <View style={styles.footer}>
      <Button
        variant="outline"
        title={strings('StationDetails.directions')}
        disabled={!position}
        onPress={() => {
          // Uses the branchId from the props, which is known whatever has loaded.
          track(AnalyticsEvent.StationDirectionsTapped, { branchId });
          getMapDirections(position);
        }}
        style={styles.button}
      />
      <Button
        title={selectTitle}
        disabled={!station || selectDisabled}
        onPress={() => station && onSelect(station)}
        style={styles.button}
        testID={StationDetailsTestID.selectStationButton}
      />
    </View>
  );
  return (
    <Frame footer={footer} testID={StationDetailsTestID.screen}>
      <Container
        fill
        spacing="6"
        data={station}
        isLoading={isFetching}
        isError={isError}
        error={error}
        onRetry={refetch}
      >
        <View style={styles.heading}>
          <Icon name="MapPin" size={32} color="brand.base" />
          <Text accessibilityRole="header" variant="title.h6" fontWeight="600" textAlign="center">
            {contactInfo?.publicName || station?.name}
          </Text>
          {address ? (
            <Text variant="paragraph.small" color="text.sub" textAlign="center">
              {address}
            </Text>
          ) : null}
        </View>
        <Section
          icon="Clock"
          title={strings('StationDetails.openingHours')}
          testID={StationDetailsTestID.openingHoursSection}
        >
          <OpeningHoursTable entries={hours?.openingTimeEntries} />
        </Section>
        {contactInfo?.locationGuidelines ? (
          <Section icon="Info" title={strings('StationDetails.guidelines')}>
            <View style={styles.guidelines}>
              <Text variant="paragraph.small" color="text.sub">
                {contactInfo.locationGuidelines}
              </Text>
            </View>
          </Section>
        ) : null}
      </Container>
    </Frame>
  );
}

/**
 * Leaves the screen just as the header's back button does. The hitSlop adds 16 points on each
 * side, so the 26-point icon can be hit within 58.
 */
export function CloseButton() {
  const navigation = useAppNavigation();
  return (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel="Close"
      hitSlop={16}
      onPress={() => navigation.goBack()}
      testID={StationDetailsTestID.closeButton}
    >
      <Icon name="X" size={26} />
    </PressableWithScale>
  );
}

/**
 * Passes on the footer and testID that StationDetails gives to its frame and adds the header. It
 * stands at module level because a component created during render would be a new type each time,
 * and React would then mount the whole page anew.
 */
function HeadedFrame(props: ComponentProps<typeof Page>) {
  const navigation = useAppNavigation();
  return (
    <HeadedPage
      {...props}
      title={strings('StationDetails.title')}
      onBack={() => navigation.goBack()}
      action={<CloseButton />}
    />
  );
}

/** The details of any station, opened from a search or a list. */
export const StationDetailsScreen = ({ route }: { route: RouteOf<'StationDetails'> }) => (
  <StationDetails
    branchId={route.params.branchId}
    selectTitle={strings('StationDetails.selectStation')}
    onSelect={useOpenBookingFlow()}
    frame={HeadedFrame}
  />
);

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  heading: { alignItems: 'center', gap: spacing['1'] },
  section: { gap: spacing['2'] },
  title: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'] },
  titleText: { flex: 1 },
  guidelines: { padding: spacing['3'], borderRadius: borderRadius.md, backgroundColor: colors.bg.weak },
  // In languages with long words, the buttons stand one above the other.
  footer: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing['3'] },
  button: { flexGrow: 1, flexBasis: 140 },
}));
