/*
 * Shows a text box for the reason of a business trip and writes each change straight into the
 * shared booking state, so no text is kept here. The rental type and the booking settings decide
 * whether it appears at all. The counter below reads the same text and the same limit as the box,
 * so the two can't disagree.
 */
import { useContext, useRef } from 'react';
import { View } from 'react-native';
import { ScreenScrollContext } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { Text, TextArea, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';
import { BookingRequestTestID } from '../test-ids';
import { Collapsible } from './collapsible';

const MAX_LENGTH = 500;

/** Asks for the reason of the trip: companies may want to know what they pay for. */
export function ReasonForTripSection() {
  const styles = useThemedStyles(stylesFn);
  const { state, setBookingReason } = useBookingRequest();
  // Without a value in the settings the reason counts as optional. In this section "required"
  // changes the title only.
  const setting = useSettings().booking.reason?.businessUser ?? 'optional';
  const scroll = useContext(ScreenScrollContext);
  const section = useRef<View>(null);
  // Has to stay below the hooks: React needs them to run in the same order on every render, also
  // when nothing is shown.
  if (state.rentalType !== 'BUSINESS' || setting === 'disabled') return null;
  // An unset reason becomes an empty text, which keeps the box controlled and lets the counter
  // start at 0 of 500.
  const { reason = '', editMode } = state;
  return (
    <View ref={section}>
      <Collapsible
        defaultOpen
        title={strings(
          setting === 'required'
            ? 'Bookings.summary.reasonForTrip.titleRequired'
            : 'Bookings.summary.reasonForTrip.title',
        )}
      >
        <View style={styles.content}>
          <Text size={4} color="text.600">
            {strings('Bookings.summary.reasonForTrip.description')}
          </Text>
          <TextArea
            accessibilityLabel={strings('Bookings.summary.reasonForTrip.title')}
            value={reason}
            onChangeText={setBookingReason}
            placeholder={strings('Bookings.summary.reasonForTrip.placeholder')}
            maxLength={MAX_LENGTH}
            editable={editMode !== 'extend'}
            onFocus={() => scroll?.scrollNodeToTop(section.current)}
            testID={BookingRequestTestID.reasonInput}
          />
          <Text size={4} color="text.600" testID={BookingRequestTestID.reasonCounterLabel}>
            {strings('Bookings.summary.reasonForTrip.characterCount', {
              current: reason.length,
              max: MAX_LENGTH,
            })}
          </Text>
        </View>
      </Collapsible>
    </View>
  );
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({ content: { gap: spacing.xs } }));
