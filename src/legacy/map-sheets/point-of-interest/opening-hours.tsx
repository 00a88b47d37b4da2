/*
 * Shows whether a place is open, once as a short line and once as a row that can unfold the week.
 * Both draw on a status that was worked out beforehand and share its colours. Only the row needs
 * the raw entries as well, from which it derives the days to list.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { mapTimeEntriesToDaysInfo, type OpeningTimeEntry } from '#/bookings/opening-hours';
import { Icon, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { OpeningTimeDetails } from '../opening-time';
import { ExpandableInfoRow, InfoRow } from './info-rows';
import { getPoiHoursLabels, type PoiOpeningStatus } from './opening';
import { PointOfInterestTestID } from './place';

const colorOf = ({ isOpen }: PoiOpeningStatus) => (isOpen ? 'state.success.base' : 'state.warning.base');

/** "Open now · Closes 18:00" */
export function PointOfInterestOpeningStatusLine({ status }: { status: PoiOpeningStatus }) {
  const styles = useStyles(sheet);
  const { isOpen, closesAt, lines } = status;
  // An open place tells when it closes, a closed one when it opens next. Either can be missing, as
  // for a place that is open the whole day or has no next opening, and then the separating dot
  // goes too.
  const detail = isOpen ? closesAt && strings('PointsOfInterest.closesAt', { time: closesAt }) : lines[0];
  return (
    <View style={styles.line}>
      <Icon name="Clock" size="4" color={colorOf(status)} />
      <Text
        variant="paragraph.small"
        color="text.sub"
        style={styles.text}
        testID={PointOfInterestTestID.openingStatusText}
      >
        <Text variant="paragraph.small" color={colorOf(status)}>
          {status.status}
        </Text>
        {detail ? ` · ${detail}` : ''}
      </Text>
    </View>
  );
}

interface RowProps {
  status: PoiOpeningStatus;
  entries?: OpeningTimeEntry[];
  onExpand?(): void;
}

/** Today's hours; a tap shows the week's. */
export function PointOfInterestOpeningHoursRow({ status, entries, onExpand }: RowProps) {
  // The function is passed uncalled, so the labels are made once on mount and stay the same object
  // on later renders.
  const [labels] = useState(getPoiHoursLabels);
  const daysInfo = mapTimeEntriesToDaysInfo(entries);
  const row = {
    icon: 'Clock',
    title: (
      <Text variant="paragraph.medium" color={colorOf(status)}>
        {status.status}
      </Text>
    ),
    subtitle: status.lines.join('\n'),
    testID: PointOfInterestTestID.openingHoursRow,
  } as const;
  // Without days there is nothing to unfold, so the row has no toggle and onExpand is never
  // called.
  if (!daysInfo) return <InfoRow {...row} />;
  return (
    <ExpandableInfoRow {...row} onExpand={onExpand}>
      <OpeningTimeDetails daysInfo={daysInfo} labels={labels} />
    </ExpandableInfoRow>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'] },
  text: { flexShrink: 1 },
}));
