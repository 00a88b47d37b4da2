import { HeaderHeightContext } from '@react-navigation/elements';
import { useContext, useState } from 'react';
import { Modal, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { strings } from '#/foundation/texts/translations';
import { useBookingRequest } from '../state';
import { monthNow } from './clock';
import { DateTimeForm } from './form';
import { useAggregatedAvailableTimeSlots } from './month-availability';

interface Props {
  isOpen: boolean;
  /** Called once both times are on the draft. */
  onApply(): void;
  /** Called when the sheet closes without new times. */
  onClose(): void;
}

/**
 * The sheet that asks first when the rider comes for the vehicle, then when it is back. It covers the whole flow
 * but its header.
 */
export function SelectDateTimeModal({ isOpen, onApply, onClose }: Props) {
  const { startTime, startStation, editMode } = useBookingRequest().state;
  const { top } = useSafeAreaInsets();
  const headerHeight = useContext(HeaderHeightContext) ?? top;
  // The month is asked for before the rider opens the sheet, and so is there at once.
  const opening = monthNow(startTime, startStation?.timeZoneId);
  const [turnedTo, setTurnedTo] = useState<string>();
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    // The month is reset when the sheet opens and not when it closes: on its way out it would ask for another
    // month.
    if (isOpen) setTurnedTo(undefined);
  }
  const visibleMonth = turnedTo ?? opening;
  const availability = useAggregatedAvailableTimeSlots({ visibleMonth, enabled: editMode !== 'extend' });
  return (
    <Modal
      visible={isOpen}
      transparent
      animationType="slide"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={strings('PointsOfInterest.close')}
        onPress={onClose}
        style={{ height: headerHeight }}
      />
      <View style={styles.sheet}>
        <DateTimeForm {...{ availability, visibleMonth, onApply, onClose }} onMonthShown={setTurnedTo} />
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({ sheet: { flex: 1 } });
