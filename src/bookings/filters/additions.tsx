/*
 * Draws the attributes that a vehicle must have as groups of switches or checkboxes, and reports
 * each change to its parent. The component holds no selection of its own: the parent passes the
 * chosen groups in and gets a complete new list back through updateData. Until the rider has
 * changed something, the groups come from the backend query with each flag off.
 */
import { ScrollView, View } from 'react-native';
import { Checkbox, FailureState, Section, SkeletonRows, StyleSheet, Text, Toggle, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import {
  type AttributeGroup,
  toggled,
  useGetVehicleAttributeGroupsQuery,
  withSelectionFlags,
} from './attributes';
import { BookingFiltersTestID } from './test-ids';

interface FilterAdditionsProps {
  /** The attributes that the rider has chosen already. */
  groups: readonly AttributeGroup[];
  /**
   * Gets every group, also the untouched ones, and not just the one that changed.
   */
  updateData(groups: AttributeGroup[]): void;
}

/** The filter for what the vehicle must have. */
export function FilterAdditions({ groups, updateData }: FilterAdditionsProps) {
  const styles = useStyles(sheet);
  const { data, isError, isFetching, refetch } = useGetVehicleAttributeGroupsQuery();
  // The parent's groups win as soon as there are some. The first tap sends the complete backend
  // list with one flag turned, so later taps build on that list, even when all flags are off
  // again.
  const shown = groups.length ? groups : withSelectionFlags(data);
  // Fetching is tested before the failure, so a new try after an error shows the skeleton and not
  // the old error. Groups that are there already stay on screen in both cases.
  if (!shown.length && isFetching) return <SkeletonRows />;
  if (!shown.length && isError) {
    return <FailureState title={strings('Bookings.filters.loadError')} onRetry={refetch} />;
  }
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.groups}>
      {shown.map((group) => (
        <FilterAdditionsGroup
          key={group.id}
          filterGroup={group}
          onChange={(groupId, attributeId) => updateData(toggled(shown, groupId, attributeId))}
        />
      ))}
    </ScrollView>
  );
}

/**
 * The group reports only which attribute was tapped; the parent component works out the new list.
 */
interface GroupProps {
  filterGroup: AttributeGroup;
  onChange(groupId: AttributeGroup['id'], attributeId: string | number): void;
}

export function FilterAdditionsGroup({ filterGroup, onChange }: GroupProps) {
  const styles = useStyles(sheet);
  const { id: groupId, name, selectionType, attributes } = filterGroup;
  const isSwitch = selectionType === 'SWITCH';
  // A selectionType other than these two draws nothing, so an unknown kind from the backend cannot
  // appear as the wrong control.
  if (!isSwitch && selectionType !== 'CHECKBOX') return null;
  // Only checkbox groups get a title. The test id depends on `selected`, so tests can find chosen
  // and open attributes apart.
  return (
    <Section title={isSwitch ? undefined : name.toLocaleUpperCase()}>
      {attributes.map(({ id, name: label = '', selected = false }) => (
        <View key={id} style={styles.row}>
          {isSwitch ? (
            <>
              <Text variant="paragraph.medium" style={styles.label}>
                {label}
              </Text>
              <Toggle
                value={selected}
                onValueChange={() => onChange(groupId, id)}
                accessibilityLabel={label}
                testID={BookingFiltersTestID[selected ? 'selectedAttributeSwitch' : 'attributeSwitch']}
              />
            </>
          ) : (
            <Checkbox
              checked={selected}
              onCheckedChange={() => onChange(groupId, id)}
              label={label}
              style={styles.box}
              testID={BookingFiltersTestID[selected ? 'selectedAttributeCheckbox' : 'attributeCheckbox']}
            />
          )}
        </View>
      ))}
    </Section>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  groups: { gap: spacing['6'], paddingBottom: spacing['4'] },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: spacing['4'] },
  label: { flex: 1 },
  box: { alignSelf: 'center' },
}));
