import { BottomSheetModal } from '@gorhom/bottom-sheet';
import { useRef } from 'react';
import { View } from 'react-native';
import {
  BottomSheetBackdrop,
  BottomSheetBackground,
  BottomSheetCover,
  BottomSheetView,
  CloseOnBack,
} from '#/components/bottom-sheet';
import { IconButton, PressableWithRipple, StyleSheet, Text, useStyles } from '#/design';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { selectIsGroupBusy, vehicleRemoved } from './state';
import { GroupRideTestID } from './test-ids';

function useRemoveGroupVehicle() {
  const dispatch = useAppDispatch();
  const isBusy = useAppSelector(selectIsGroupBusy);
  const remove = (number: number) => {
    if (!selectIsGroupBusy(getState())) dispatch(vehicleRemoved(number));
  };
  return { isBusy, remove };
}

/** The menu of what else can be done with a vehicle that waits. */
export function GroupVehicleMenu({ number, code }: { number: number; code: string }) {
  const styles = useStyles(sheet);
  const menu = useRef<BottomSheetModal>(null);
  /** The menu stands in the vehicle's row: only once it has closed may the row go. */
  const isLeaving = useRef(false);
  const { isBusy, remove } = useRemoveGroupVehicle();
  const close = () => menu.current?.dismiss();
  const finish = () => {
    if (!isLeaving.current) return;
    isLeaving.current = false;
    remove(number);
  };
  return (
    <>
      <IconButton
        icon="MoreHorizontal"
        variant="ghost"
        size="xSmall"
        disabled={isBusy}
        accessibilityLabel={strings('GroupRide.moreOptions', { code })}
        onPress={() => menu.current?.present()}
        testID={`${GroupRideTestID.moreButton}-${number}`}
      />
      <BottomSheetModal
        ref={menu}
        accessible={false}
        accessibilityRole={null}
        accessibilityLabel={null}
        containerComponent={BottomSheetCover}
        enableDynamicSizing
        enablePanDownToClose
        handleComponent={null}
        backgroundComponent={BottomSheetBackground}
        backdropComponent={BottomSheetBackdrop}
        onDismiss={finish}
      >
        <BottomSheetView containerProps={{ spacing: 0 }} style={styles.menu}>
          <CloseOnBack />
          <View style={styles.header}>
            <Text accessibilityRole="header" variant="label.medium">
              {code}
            </Text>
            <Text variant="paragraph.small" color="text.sub" textAlign="center">
              {strings('GroupRide.waitingSubtitle', { number })}
            </Text>
          </View>
          <PressableWithRipple
            accessibilityRole="button"
            onPress={() => {
              isLeaving.current = true;
              close();
            }}
            style={styles.item}
            testID={GroupRideTestID.removeFromGroupButton}
          >
            <Text variant="paragraph.medium" color="state.error.base">
              {strings('GroupRide.removeFromGroup')}
            </Text>
          </PressableWithRipple>
          <PressableWithRipple
            accessibilityRole="button"
            onPress={close}
            style={styles.item}
            testID={GroupRideTestID.menuCancelButton}
          >
            <Text variant="paragraph.medium">{strings('Alert.cancel')}</Text>
          </PressableWithRipple>
        </BottomSheetView>
      </BottomSheetModal>
    </>
  );
}

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }, { insets }) => ({
  menu: {
    paddingBottom: insets.bottom,
    borderTopLeftRadius: borderRadius.xs,
    borderTopRightRadius: borderRadius.xs,
  },
  header: { alignItems: 'center', gap: spacing['1'], padding: spacing['4'] },
  item: {
    alignItems: 'center',
    padding: spacing['4'],
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.stroke.soft,
  },
}));
