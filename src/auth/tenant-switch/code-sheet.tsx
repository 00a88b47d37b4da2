import { useBottomSheetInternal } from '@gorhom/bottom-sheet';
import { useRef, useState } from 'react';
import { type TextInputProps, View } from 'react-native';
import {
  BottomSheet,
  BottomSheetHeader,
  type BottomSheetRef,
  BottomSheetView,
} from '#/components/bottom-sheet';
import { BlinkingCursor, CodeField } from '#/components/code-field';
import { StyleSheet, Text, useStyles } from '#/design';
import { isCompleteTenantCode, TENANT_CODE_LENGTH } from './codes';
import type { useSwitchTenant } from './switch-tenant';

export interface SwitchSheetProps extends ReturnType<typeof useSwitchTenant> {
  onClose(): void;
}

export function SwitchTenantCodeBottomSheet({ onClose, ...switching }: SwitchSheetProps) {
  const bottomSheet = useRef<BottomSheetRef>(null);
  return (
    <BottomSheet
      ref={bottomSheet}
      enableDynamicSizing
      enablePanDownToClose
      header={<BottomSheetHeader title="Enter code" onClose={() => bottomSheet.current?.close()} />}
      onClose={onClose}
    >
      <BottomSheetView>
        <TenantCodeField {...switching} />
      </BottomSheetView>
    </BottomSheet>
  );
}

/** Makes the sheet keep a text field above the keyboard while that has the focus. */
function useKeyboardTarget(): Pick<TextInputProps, 'onFocus' | 'onBlur'> {
  const { animatedKeyboardState } = useBottomSheetInternal();
  const setTarget = (target?: number) => animatedKeyboardState.set((state) => ({ ...state, target }));
  return { onFocus: ({ nativeEvent }) => setTarget(nativeEvent.target), onBlur: () => setTarget() };
}

function TenantCodeField({ isSwitching, switchTenant }: Omit<SwitchSheetProps, 'onClose'>) {
  const styles = useStyles(sheet);
  const keyboardTarget = useKeyboardTarget();
  const [code, setCode] = useState('');

  const change = (entered: string) => {
    if (isSwitching) return;
    setCode(entered);
    if (isCompleteTenantCode(entered)) switchTenant(entered);
  };

  return (
    <CodeField
      {...keyboardTarget}
      autoFocus
      label="Tenant code"
      length={TENANT_CODE_LENGTH}
      onChange={change}
      renderCell={({ symbol, isFocused }) => (
        <View style={styles.cell(isFocused)}>
          {isFocused && !symbol ? (
            <BlinkingCursor style={styles.cursor} />
          ) : (
            <Text variant="title.h5">{symbol}</Text>
          )}
        </View>
      )}
      style={styles.code(isSwitching)}
      value={code}
    />
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius, colors, typography }, { insets }) => ({
  code: (isSwitching: boolean) => ({
    alignSelf: 'center',
    gap: spacing['3'],
    marginTop: spacing['4'],
    marginBottom: spacing['6'] + insets.bottom,
    opacity: isSwitching ? 0.5 : 1,
  }),
  cell: (isFocused: boolean) => ({
    width: 60,
    height: 60,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: isFocused ? colors.brand.base : colors.stroke.soft,
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.weak,
  }),
  cursor: { ...typography.title.h5, color: colors.text.strong },
}));
