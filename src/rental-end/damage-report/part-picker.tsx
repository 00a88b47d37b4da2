/*
 * Lists the vehicle's parts in a bottom sheet and hands the rider's choice to the screen that
 * mounted it. Saved reports lead to `onShow`, for which `asDamage` gives them the shape of the
 * operator's damages; the parts below them lead to `onReport`. Both callbacks get the name that
 * the rider saw on the button. The sheet keeps no state of its own: it follows `savedParts` and
 * `parts`, and tells of its closing through `onClose`.
 */
import { type Ref, useMemo } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { BottomSheet, type BottomSheetRef, BottomSheetScrollView } from '#/components/bottom-sheet';
import { StyleSheet, useStyles } from '#/design';
import type { Damage, VehiclePart } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import type { DamageReport } from '../damage';
import { getPartName } from './dots';
import { DamageTab, PartTabs } from './part-tabs';

interface Props {
  parts: readonly VehiclePart[];
  /** What the rider has reported on this vehicle, by part. */
  savedParts: Record<string, DamageReport[] | null>;
  onReport(part: VehiclePart, name: string): void;
  onShow(damages: Damage[], name: string): void;
  onClose(): void;
  /**
   * The screen closes the sheet through this when the back button is pressed.
   */
  ref?: Ref<BottomSheetRef>;
}

/** The rider's own photos, as if the operator had sent them back. */
const asDamage = ({ part, savedImages = [] }: DamageReport): Damage => ({
  id: 0,
  part,
  files: savedImages.map((downloadLink, index) => ({
    id: `local-${index}`,
    downloadLink,
    mediaType: 'image/jpeg',
  })),
});

/** Asks which part is damaged. What was reported a moment ago comes first, so that nobody reports it twice. */
export function PartPicker({ parts, savedParts, onReport, onShow, onClose, ref }: Props) {
  const styles = useStyles(sheet);
  const { height } = useWindowDimensions();
  // One entry for each report, not for each part: { bell: [a, b], wing: null } gives two entries
  // for 'bell' and none for 'wing'. Null is what remains of a part whose report was taken back.
  const saved = useMemo(
    () =>
      Object.entries(savedParts).flatMap(([code, reports]) => {
        const part = parts.find((one) => one.code === code);
        // A report stays in the list even if its part has no text in this language or is not among
        // `parts`: the name falls back to the untranslated one, then to the code.
        const name = (part && (getPartName(part) || part.name)) || code;
        return (reports ?? []).map((report) => ({ report, name }));
      }),
    [savedParts, parts],
  );
  return (
    <BottomSheet
      ref={ref}
      enablePanDownToClose
      enableDynamicSizing
      maxDynamicContentSize={height * 0.8}
      onClose={onClose}
    >
      <BottomSheetScrollView>
        <View style={styles.content}>
          {saved.length > 0 && (
            <PartTabs title={strings('DamageReport.recentlyReported')}>
              {saved.map(({ report, name }, index) => (
                <DamageTab
                  // biome-ignore lint/suspicious/noArrayIndexKey: reports are only ever added
                  key={index}
                  isDark
                  icon={isRtlSet() ? 'CaretLeft' : 'CaretRight'}
                  text={name}
                  onPress={() => onShow([asDamage(report)], name)}
                />
              ))}
            </PartTabs>
          )}
          <PartTabs title={strings('DamageReport.select')}>
            {parts.map((part) => {
              const name = getPartName(part);
              return name ? (
                <DamageTab key={part.code} icon="Plus" text={name} onPress={() => onReport(part, name)} />
              ) : null;
            })}
          </PartTabs>
        </View>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}

const sheet = StyleSheet.create(({ spacing }, { insets }) => ({
  content: { gap: spacing['6'], padding: spacing['4'], paddingBottom: insets.bottom + spacing['6'] },
}));
