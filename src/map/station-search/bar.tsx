/*
 * Draws the row at the top of the station search: a back button and the text field, with a clear
 * button while there is text. The field is controlled: the text lives with the parent, which gets
 * each change through the callbacks and hands the new value back. The parent can also focus the
 * field through the ref.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import { type TextInput, View } from 'react-native';
import { Icon, IconButton, Input, StyleSheet, useStyles } from '#/design';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { selectIsRentalActive } from '#/rental/selectors';
import { StationSearchTestID } from './test-ids';

interface Props {
  searchQuery?: string;
  onChangeText(text: string): void;
  onFocus?(): void;
  onClear(): void;
  /**
   * Exposes focus alone, not the whole text input.
   */
  ref?: Ref<{ focus(): void }>;
}

export function StationSearchBar({ searchQuery, onChangeText, onFocus, onClear, ref }: Props) {
  const styles = useStyles(sheet);
  const { goBack } = useAppNavigation();
  const isRentalActive = useAppSelector(selectIsRentalActive);
  // The key is put together from two parts, so both StationSearch.placeholderActiveRental and
  // StationSearch.placeholderNoRental have to exist among the texts. The result also serves as the
  // field's accessibility label.
  const placeholder = strings(`StationSearch.placeholder${isRentalActive ? 'ActiveRental' : 'NoRental'}`);
  const input = useRef<TextInput>(null);
  // The input is looked up at the time of the call, so the handle can be made once and stays
  // valid. Before the input is mounted, focus does nothing.
  useImperativeHandle(ref, () => ({ focus: () => input.current?.focus() }), []);

  return (
    <View style={styles.bar}>
      <IconButton
        icon={isRtlSet() ? 'CaretRight' : 'CaretLeft'}
        variant="ghost"
        size="large"
        iconSize={28}
        hitSlop={8}
        accessibilityLabel={strings('Map.back')}
        onPress={goBack}
        testID={StationSearchTestID.backButton}
      />
      <Input
        ref={input}
        size="xLarge"
        value={searchQuery ?? ''}
        onChangeText={onChangeText}
        onFocus={onFocus}
        placeholder={placeholder}
        accessibilityLabel={placeholder}
        returnKeyType="search"
        autoCorrect={false}
        autoCapitalize="none"
        containerStyle={styles.field}
        LeftElement={<Icon name="Search2Line" size={20} color="icon.sub" />}
        RightElement={
          searchQuery ? (
            <IconButton
              icon="Close"
              variant="ghost"
              size="xSmall"
              iconSize={20}
              hitSlop={8}
              accessibilityLabel={strings('PointsOfInterest.close')}
              onPress={() => {
                // Pressing the button can take the focus from the field, so it is given back and
                // the rider can go on typing. The button itself goes away once the parent passes
                // an empty text.
                onClear();
                input.current?.focus();
              }}
              testID={StationSearchTestID.clearButton}
            />
          ) : null
        }
        testID={StationSearchTestID.queryInput}
      />
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({
  bar: { flexDirection: 'row', alignItems: 'center', gap: spacing['1'], paddingEnd: spacing['4'] },
  field: { flex: 1 },
}));
