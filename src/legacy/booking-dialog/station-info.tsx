/*
 * Shows a bottom sheet with a station's name, opening hours and contacts, and tells other code
 * beforehand whether there is anything to show. The station is a partial record, so the name, the
 * hours and each contact line are drawn only where there is data for them. The check and the sheet
 * read the same helpers and therefore agree on what counts as present. The caller owns whether the
 * sheet is open; the only state kept here is whether the week is unfolded.
 */
import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import {
  checkIsOpenNow,
  getDayHoursLines,
  getTodaysWorkingHoursLines,
  mapTimeEntriesToDaysInfo,
  type OpeningTimeEntry,
} from '#/bookings/opening-hours';
import { Icon } from '#/components/icon-font';
import { ModalBottom, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { DAYS } from '#/foundation/constants';
import type { Branch } from '#/foundation/records';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { nameDay } from '../map-sheets/opening-status';

/**
 * Any field may be absent, so the readers below fall back to an empty list or leave a part out.
 */
type Station = Partial<Branch>;

/**
 * Missing opening information and an empty list both come out as [], so callers need only test the
 * length.
 */
const entriesOf = ({ openingInformation }: Station) => openingInformation?.openingTimeEntries ?? [];

/** The station's contacts, in the order in which the rider reads them. */
function contactsOf({ contactInfo }: Station): [TextKey, string][] {
  // The fallback to {} turns a station without contactInfo into three missing values, which the
  // filter below drops.
  const { address, email, phone } = contactInfo ?? {};
  const all: [TextKey, string | null | undefined][] = [
    ['Bookings.infoModal.address', address?.street],
    ['Bookings.infoModal.email', email],
    ['Bookings.infoModal.phoneNumber', phone],
  ];
  // A null, undefined or empty value drops out, and the order above is kept. The type predicate
  // then lets Content treat each value as a plain string.
  return all.filter((line): line is [TextKey, string] => Boolean(line[1]));
}

/**
 * The status bar draws its info button only if this is true. A new part of the sheet needs its own
 * test here, or a station that has nothing but that part gets no button.
 */
export const hasStationInfo = (station: Station) =>
  Boolean(station.contactInfo?.publicName || contactsOf(station).length || entriesOf(station).length);

interface Props {
  isOpen: boolean;
  closeModal(): void;
  branch: Station;
}

/** When the station is open, and how to reach its people. */
export const BranchInfoModal = ({ isOpen, closeModal, branch }: Props) => (
  <ModalBottom
    isOpen={isOpen}
    backButtonClose
    closeModal={closeModal}
    hasModalIndicator={false}
    swipeArea={20}
    customModalBottomStyle={[styles.panel, { backgroundColor: Colors.colors.BACKGROUND }]}
    customContainerStyle={styles.content}
  >
    <Content station={branch} />
  </ModalBottom>
);

/**
 * The name comes from contactInfo.publicName and not from the station's own name; without it the
 * sheet starts with the hours or the contacts.
 */
function Content({ station }: { station: Station }) {
  const color = { color: ink() };
  const entries = entriesOf(station);
  const name = station.contactInfo?.publicName;
  return (
    <View style={styles.blocks}>
      {name ? (
        <Title accessibilityRole="header" style={[styles.name, color]}>
          {name}
        </Title>
      ) : null}
      {entries.length ? <OpeningHours entries={entries} zone={station.timeZoneId} /> : null}
      <View style={styles.lines}>
        {contactsOf(station).map(([label, value]) => (
          <View key={label}>
            <Text style={[styles.label, color]}>{strings(label)}</Text>
            <Text selectable style={[styles.value, color]}>
              {value}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Turns the entries into one week, from which today's line, the open state and the unfolded days
 * are all read. The zone goes along for the first two, since they depend on what day and time it
 * is at the station; a given day's hours don't.
 */
function OpeningHours({ entries, zone }: { entries: OpeningTimeEntry[]; zone?: string }) {
  const [isExpanded, setIsExpanded] = useState(false);
  const { DANGER, SUCCESS } = Colors.colors;
  const color = { color: ink() };
  const week = mapTimeEntriesToDaysInfo(entries);
  const isOpenNow = checkIsOpenNow(week, zone);
  return (
    <View style={styles.lines}>
      <Text style={[styles.label, color]}>{strings('Bookings.infoModal.openingHours')}</Text>
      <View style={styles.row}>
        <TouchableOpacity
          accessibilityRole="button"
          aria-expanded={isExpanded}
          hitSlop={10}
          onPress={() => setIsExpanded(!isExpanded)}
          style={styles.today}
        >
          <Text style={[styles.value, color]}>{getTodaysWorkingHoursLines(week, zone).join(', ')}</Text>
          <Icon name={isExpanded ? 'up-arrow' : 'down-arrow'} size={16} color={ink()} />
        </TouchableOpacity>
        <View style={styles.today}>
          <View style={[styles.dot, { backgroundColor: isOpenNow ? SUCCESS : DANGER }]} />
          <Text style={[styles.state, color]}>
            {strings(isOpenNow ? 'Bookings.openNow' : 'Bookings.closed')}
          </Text>
        </View>
      </View>
      {isExpanded
        ? DAYS.map((day) => (
            <View key={day} style={styles.row}>
              <Text style={[styles.state, color]}>{nameDay(day)}</Text>
              <Text style={[styles.state, color]}>{getDayHoursLines(week?.[day]).join(', ')}</Text>
            </View>
          ))
        : null}
    </View>
  );
}

/**
 * The texts and the today group may shrink, so long hours wrap within the row instead of pushing
 * the open state out of it.
 */
const styles = StyleSheet.create({
  panel: { height: 284, paddingTop: 35, borderTopStartRadius: 28, borderTopEndRadius: 28 },
  content: { flex: 1, paddingHorizontal: 25 },
  blocks: { gap: 25, paddingBottom: 16 },
  name: { fontSize: 22, fontWeight: '600' },
  lines: { gap: 10 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  today: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.5, textTransform: 'uppercase' },
  value: { flexShrink: 1, fontSize: 18 },
  state: { flexShrink: 1, fontSize: 14 },
});
