import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheet, BottomSheetView } from '#/components/bottom-sheet';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { ModalHandle } from '#/components/legacy/modal-handle';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { strings } from '#/foundation/texts/translations';
import { BookingsTestID } from '../test-ids';
import { type RideType, rideTypes } from './params';

const HEIGHT = 300;

interface FilterModalProps {
  selectedFilter: RideType;
  selectFilter(value: RideType): void;
  onClosed(): void;
}

/** The sheet that asks which of the rider's trips are shown. */
export function BookingsFilterModal({ selectedFilter, selectFilter, onClosed }: FilterModalProps) {
  const { bottom } = useSafeAreaInsets();
  const { BACKGROUND } = Colors.colors;
  return (
    <BottomSheet
      snapPoints={[HEIGHT + bottom]}
      enableDynamicSizing={false}
      enablePanDownToClose
      handleComponent={ModalHandle}
      backgroundStyle={{ backgroundColor: BACKGROUND }}
      onClose={onClosed}
    >
      <BottomSheetView>
        <View role="radiogroup" style={styles.options} testID={BookingsTestID.filterModal}>
          {rideTypes.map(({ value, icon, color, testID }) => (
            <BookingsFilterItem
              key={value}
              icon={icon}
              iconColor={inkOn(BACKGROUND, Colors.colors[color])}
              text={strings(`RideHistory.${value}`).trim()}
              isSelected={value === selectedFilter}
              onSelected={() => selectFilter(value)}
              testID={testID}
            />
          ))}
        </View>
      </BottomSheetView>
    </BottomSheet>
  );
}

interface FilterItemProps {
  /** A glyph of the icon font. */
  icon: string;
  iconColor: string;
  text: string;
  isSelected: boolean;
  onSelected(): void;
  testID?: string;
}

export const BookingsFilterItem = (props: FilterItemProps) => (
  <TouchableOpacity
    role="radio"
    aria-checked={props.isSelected}
    accessibilityLabel={props.text}
    onPress={props.onSelected}
    style={styles.option}
    testID={props.testID}
  >
    <Icon name={props.icon} size={24} color={props.iconColor} mirrors />
    <Text style={[styles.text, { color: ink() }]}>{props.text}</Text>
    {props.isSelected && (
      <Icon name="check" size={24} color={inkOn(Colors.colors.BACKGROUND, Colors.colors.BLUE_100)} />
    )}
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  options: { paddingHorizontal: 24, paddingTop: 8 },
  option: { height: 56, flexDirection: 'row', alignItems: 'center', gap: 16 },
  text: { flex: 1, fontSize: 16, fontWeight: '500' },
});
