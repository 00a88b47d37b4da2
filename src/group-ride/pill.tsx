import { View } from 'react-native';
import { Button, Icon, StyleSheet, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';

interface GroupRidePillProps {
  onPress(): void;
  /** The button stands inside a group, and takes this vehicle into it. */
  isAdd?: boolean;
  disabled?: boolean;
  testID?: string;
}

/** The button that leads to riding together. */
export const GroupRidePill = ({ isAdd = false, ...props }: GroupRidePillProps) => (
  <Button
    {...props}
    title={strings(isAdd ? 'GroupRide.entry.addButton' : 'GroupRide.entry.title')}
    variant="elevated"
    size="xSmall"
    fullWidth={false}
    hitSlop={{ top: 6, bottom: 6 }}
    style={centered}
    renderLeftElement={({ fontSize, textColor }) => <Icon name="Users" size={fontSize} color={textColor} />}
  />
);

/** The pill above a vehicle's sheet. Beside it the map takes the touches. */
export function VehicleSheetGroupRideButton(props: GroupRidePillProps) {
  const styles = useStyles(sheet);
  return (
    <View pointerEvents="box-none" style={styles.row}>
      <GroupRidePill {...props} />
    </View>
  );
}

/** On narrow phones, its words need more than the place between the map's controls. */
const centered = { alignSelf: 'center', marginHorizontal: -16 } as const;
const sheet = StyleSheet.create(({ spacing }) => ({
  row: { marginBottom: spacing['4'] },
}));
