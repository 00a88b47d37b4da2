import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import { ModalBottom, Text } from '#/components/legacy';
import { WheelPicker } from '#/components/wheel-picker';
import { editCustomerWithoutRedirection } from '#/foundation/actions/auth';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';

const SIZES = ['M', 'L', 'XL'];
const items = SIZES.map((value) => ({ value, label: value }));

interface HelmetPickerProps {
  /** The size that the rider chose last, even if it couldn't be saved. */
  chosen?: string;
  /** Gets the size that the rider has confirmed. */
  onClose(size?: string): void;
}

export function HelmetPicker({ chosen, onClose }: HelmetPickerProps) {
  const dispatch = useAppDispatch();
  const customer = useAppSelector(selectCustomer);
  const [size, setSize] = useState(
    () => SIZES.find((one) => one === (chosen ?? customer.customProperties?.helmetSize)) ?? 'L',
  );

  const confirm = () => {
    const { firstName, lastName, city, country, postcode, street, birthdate, phone, email } = customer;
    const customProperties = { ...customer.customProperties, helmetSize: size };
    onClose(size);
    dispatch(
      editCustomerWithoutRedirection({
        ...{ firstName, lastName, city, country, postcode, street, birthdate, phone, email },
        customProperties,
      }),
    );
  };

  const button = (title: string, onPress: () => void) => (
    <TouchableOpacity accessibilityRole="button" onPress={onPress} style={styles.button}>
      <Text style={styles.label}>{title}</Text>
    </TouchableOpacity>
  );
  return (
    <ModalBottom
      isOpen
      backButtonClose
      closeModal={() => onClose()}
      hasModalIndicator={false}
      customModalBottomStyle={styles.panel}
      customContainerStyle={styles.container}
    >
      <View style={styles.buttons}>
        {button(strings('Profile.helmetCancel'), () => onClose())}
        {button(strings('Profile.helmetConfirm'), confirm)}
      </View>
      <WheelPicker<string>
        accessibilityLabel={strings('Profile.helmetSize')}
        items={items}
        selected={size}
        onSelect={setSize}
        itemHeight={44}
        textStyle={styles.item}
        barStyle={styles.bar}
        testID="profile-helmet-wheel"
      />
    </ModalBottom>
  );
}

const INK = 'rgb(33, 41, 58)';

const styles = StyleSheet.create({
  panel: { backgroundColor: '#FFFFFF' },
  container: { paddingHorizontal: 20, paddingVertical: 8 },
  buttons: { flexDirection: 'row', justifyContent: 'space-between' },
  button: { minHeight: 44, justifyContent: 'center' },
  label: { fontSize: 16, fontWeight: '600', color: INK },
  item: { fontSize: 22, textAlign: 'center', color: INK },
  bar: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: '#D9DCE3' },
});
