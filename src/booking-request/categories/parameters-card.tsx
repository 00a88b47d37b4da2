import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { useSettings } from '#/components/settings';
import { Icon, IconButton, Text, useThemedStyles } from '#/components/themed';
import { contentColor, resolveFrameColor } from '#/components/themed/colors';
import { ariaState } from '#/design/accessibility';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import type { RentalType } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';
import { formatInStationTz, type Zone } from '../station-time';
import { useReturnStations } from '../stations/select-station';
import { BookingRequestTestID } from '../test-ids';
import { useTripTypeAvailability } from './trip-types';

interface PillProps {
  label: string;
  /** A glyph of the icon font. */
  icon: string;
  selected: boolean;
  disabled?: boolean;
  onPress(): void;
  testID?: string;
}

export function Pill({ label, icon, selected, disabled = false, onPress, testID }: PillProps) {
  const styles = useThemedStyles(stylesFn);
  const ink = selected ? styles.selectedLabel.color : styles.label.color;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...ariaState({ selected, disabled }, 'button')}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        selected && styles.selectedPill,
        pressed && styles.pressed,
        disabled && styles.disabledPill,
      ]}
      testID={testID}
    >
      <Icon name={icon} size="sm" color={ink} />
      <Text size={4} color={ink} numberOfLines={2} style={styles.pillLabel}>
        {label}
      </Text>
    </Pressable>
  );
}

interface RowProps {
  caption: string;
  value?: string;
  disabled?: boolean;
  onPress(): void;
  testID?: string;
  children?: ReactNode;
}

/** A row for one thing that the rider chooses elsewhere. */
function Row({ caption, value, disabled, onPress, testID, children }: RowProps) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityRole="button"
        disabled={disabled}
        onPress={onPress}
        style={styles.rowText}
        testID={testID}
      >
        <Text size={5} color="text.600">
          {caption}
        </Text>
        <Text style={styles.bold}>{value}</Text>
      </Pressable>
      {children}
    </View>
  );
}

function TripTypes({ isLocked }: { isLocked: boolean }) {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const { state, setBookingType, setGroupCode } = useBookingRequest();
  const { hasPersonalAccount, businessAccount } = useTripTypeAvailability();
  const choose = (rentalType: RentalType, groupCode: string | null) => {
    track(AnalyticsEvent.TripTypeSelected, { rentalType, flow: 'new' });
    setBookingType(rentalType);
    setGroupCode(groupCode);
  };
  return (
    <View style={styles.pills}>
      <Pill
        label={strings('BookingRequest.tripTypes.private')}
        icon="user-filled"
        selected={state.rentalType === 'PERSONAL'}
        disabled={isLocked || !hasPersonalAccount}
        onPress={() => choose('PERSONAL', null)}
        testID={BookingRequestTestID.privateTripPill}
      />
      <Pill
        label={strings('BookingRequest.tripTypes.business')}
        icon="building-filled"
        selected={state.rentalType === 'BUSINESS'}
        disabled={isLocked || !businessAccount}
        onPress={() => businessAccount && choose('BUSINESS', businessAccount.code ?? null)}
        testID={BookingRequestTestID.businessTripPill}
      />
    </View>
  );
}

/** The card that tells who pays, from where to where, and from when to when. */
export function BookingParametersCard({ onOpenDateTime }: { onOpenDateTime?(): void }) {
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const { state, setEndStation, setIsDateTimeModalOpen } = useBookingRequest();
  const { startStation, endStation, startTime, endTime, editMode } = state;
  const { guardTripTypeSelected } = useTripTypeAvailability();
  const canReturnElsewhere = useSettings().booking.properties?.aToBBookingEnabled === true;
  const isReturnLocked = editMode === 'extend';
  const { currentData: returnStations = [] } = useReturnStations({ skip: isReturnLocked });
  const startZone = startStation?.timeZoneId;

  const selectStation = (mode: 'start' | 'end') => {
    if (guardTripTypeSelected()) navigation.navigate('SelectStationModal', { mode });
  };
  const selectTimes = () => {
    if (!guardTripTypeSelected()) return;
    setIsDateTimeModalOpen(true);
    onOpenDateTime?.();
  };
  const timeOf = (instant?: Date | null, zone?: Zone) =>
    instant
      ? formatInStationTz(instant, 'dd MMM - HH:mm', zone)
      : strings('BookingRequest.tripParameters.selectDateAndTime');

  return (
    <View style={styles.card}>
      <TripTypes isLocked={Boolean(editMode)} />
      <View style={styles.box}>
        <Row
          caption={strings('BookingRequest.tripParameters.startStation')}
          value={startStation?.name}
          disabled={Boolean(editMode)}
          onPress={() => selectStation('start')}
          testID={BookingRequestTestID.startStationRow}
        />
        {endStation?.name ? (
          <View style={styles.nextRow}>
            <Row
              caption={strings('BookingRequest.tripParameters.returnStation')}
              value={endStation.name}
              disabled={isReturnLocked}
              onPress={() => selectStation('end')}
            >
              {isReturnLocked ? null : (
                <IconButton
                  icon="x"
                  color="text.600"
                  accessibilityLabel={strings('BookingRequest.tripParameters.sameAsStartStation')}
                  onPress={() => setEndStation(null)}
                />
              )}
            </Row>
          </View>
        ) : canReturnElsewhere && !isReturnLocked && returnStations.length > 1 ? (
          <Pressable
            accessibilityRole="button"
            onPress={() => selectStation('end')}
            style={[styles.nextRow, styles.add]}
          >
            <Text size={4} color="text.600">
              {strings('BookingRequest.tripParameters.addDifferentReturnStation')}
            </Text>
          </Pressable>
        ) : null}
      </View>
      <Pressable
        accessibilityRole="button"
        onPress={selectTimes}
        style={[styles.box, styles.times]}
        testID={BookingRequestTestID.dateTimeRow}
      >
        <View style={styles.time}>
          <Text size={5} color="text.600">
            {strings('BookingRequest.tripParameters.pickupDetails')}
          </Text>
          <Text size={4} style={styles.bold}>
            {timeOf(startTime, startZone)}
          </Text>
        </View>
        <View style={[styles.time, styles.secondTime]}>
          <Text size={5} color="text.600">
            {strings('BookingRequest.tripParameters.dropOffDetails')}
          </Text>
          <Text size={4} style={styles.bold}>
            {timeOf(endTime, endStation?.timeZoneId ?? startZone)}
          </Text>
        </View>
      </Pressable>
    </View>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing, borderRadius } }) => {
  const { background, text } = colors.contextual;
  const line = background[200];
  const fill = resolveFrameColor(colors, 'primary', true);
  return {
    card: { gap: spacing.sm, paddingBottom: spacing.md },
    bold: { fontWeight: '700' },

    pills: { flexDirection: 'row', gap: spacing.xs },
    pill: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 44,
      paddingHorizontal: spacing.xs,
      borderWidth: 1,
      borderColor: text[950],
      borderRadius: borderRadius.round,
      backgroundColor: background[0],
    },
    pillLabel: { flexShrink: 1 },
    selectedPill: { borderColor: fill, backgroundColor: fill },
    disabledPill: { borderColor: text[400], opacity: 0.4 },
    pressed: { opacity: 0.85 },
    label: { color: text[950] },
    selectedLabel: { color: contentColor(colors, 'contained', 'primary', fill) },

    box: { borderWidth: 1, borderColor: line, borderRadius: borderRadius.sm },
    row: { flexDirection: 'row', alignItems: 'center', paddingEnd: spacing.xs },
    rowText: { flex: 1, minHeight: 44, paddingHorizontal: spacing.sm, paddingVertical: spacing.xs },
    nextRow: { borderTopWidth: 1, borderTopColor: line },
    add: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    times: { flexDirection: 'row' },
    time: { flex: 1, paddingHorizontal: spacing.sm, paddingVertical: spacing.xs },
    secondTime: { borderStartWidth: 1, borderStartColor: line },
  };
});
