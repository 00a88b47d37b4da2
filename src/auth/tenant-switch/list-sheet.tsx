import { useEffect, useRef, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import {
  BottomSheet,
  BottomSheetHeader,
  type BottomSheetRef,
  BottomSheetScrollView,
} from '#/components/bottom-sheet';
import { Button, Icon, PressableWithScale, StyleSheet, Text, useStyles } from '#/design';
import { TENANT_BASIC_INFO } from '#/foundation/constants';
import { Env } from '#/foundation/device/env';
import { storage } from '#/platform/storage';
import { type SwitchSheetProps, SwitchTenantCodeBottomSheet } from './code-sheet';

/** The operators still being set up that this build knows by name. */
const STAGING_TENANTS = Env.STAGING_TENANTS ?? [];

const readCurrentCode = async (): Promise<string | undefined> =>
  JSON.parse((await storage.getItem(TENANT_BASIC_INFO)) ?? '{}').code;

export function SwitchTenantListBottomSheet({ onClose, ...switching }: SwitchSheetProps) {
  const styles = useStyles(sheet);
  const { height } = useWindowDimensions();
  const bottomSheet = useRef<BottomSheetRef>(null);
  const [currentCode, setCurrentCode] = useState<string>();
  const [isEntering, setIsEntering] = useState(false);
  useEffect(() => {
    readCurrentCode().then(setCurrentCode, () => {});
  }, []);

  return (
    <>
      <BottomSheet
        ref={bottomSheet}
        enableDynamicSizing
        enablePanDownToClose
        header={<BottomSheetHeader title="Switch tenant" onClose={() => bottomSheet.current?.close()} />}
        maxDynamicContentSize={height / 2}
        onClose={onClose}
        snapPoints={['80%']}
      >
        <BottomSheetScrollView>
          <View style={styles.content}>
            <Button title="Enter tenant code" size="medium" onPress={() => setIsEntering(true)} />
            <View style={styles.separator}>
              <View style={styles.line} />
              <Text variant="label.xSmall" color="text.sub">
                or pick a staging tenant
              </Text>
              <View style={styles.line} />
            </View>
            <View style={styles.rows(switching.isSwitching)}>
              {STAGING_TENANTS.map(({ code, name, note }) => {
                const isCurrent = code === currentCode;
                const color = (usual: 'text.strong' | 'text.sub' | 'text.soft') =>
                  isCurrent ? 'brand.onFill' : usual;
                return (
                  <PressableWithScale
                    key={code}
                    accessibilityRole="button"
                    accessibilityState={{ selected: isCurrent }}
                    onPress={() => switching.switchTenant(code)}
                    style={styles.row(isCurrent)}
                  >
                    <Text variant="label.medium" color={color('text.soft')} style={styles.code}>
                      {code}
                    </Text>
                    <View style={styles.names}>
                      <Text variant="label.medium" color={color('text.strong')}>
                        {name}
                      </Text>
                      {note && (
                        <Text variant="label.xSmall" color={color('text.sub')}>
                          {note}
                        </Text>
                      )}
                    </View>
                    {isCurrent && <Icon name="Check" size="5" color="brand.onFill" />}
                  </PressableWithScale>
                );
              })}
            </View>
          </View>
        </BottomSheetScrollView>
      </BottomSheet>
      {isEntering && <SwitchTenantCodeBottomSheet {...switching} onClose={() => setIsEntering(false)} />}
    </>
  );
}

const sheet = StyleSheet.create(({ spacing, borderRadius, colors }, { insets }) => ({
  content: { gap: spacing['5'], padding: spacing['4'], paddingBottom: insets.bottom + spacing['4'] },
  separator: { flexDirection: 'row', alignItems: 'center', gap: spacing['3'] },
  line: { flex: 1, height: 1, backgroundColor: colors.stroke.soft },
  rows: (isSwitching: boolean) => ({ gap: spacing['2'], opacity: isSwitching ? 0.5 : 1 }),
  row: (isCurrent: boolean) => ({
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    padding: spacing['3'],
    borderRadius: borderRadius.md,
    backgroundColor: isCurrent ? colors.brand.base : colors.bg.weak,
  }),
  code: { minWidth: 40 },
  names: { flex: 1 },
}));
