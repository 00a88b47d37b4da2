import * as flags from 'country-flag-icons/string/3x2';
import { StyleSheet, View } from 'react-native';
import { SvgXml } from 'react-native-svg';

const drawings: Record<string, string | undefined> = { ...flags };

interface FlagProps {
  code: string;
  width?: number;
  height?: number;
}

/** A flag as a drawing: some devices know no flags among their letters. */
export function Flag({ code, width = 23, height = 18 }: FlagProps) {
  const xml = drawings[code];
  return (
    <View aria-hidden style={[styles.flag, { width, height }]}>
      {xml ? <SvgXml xml={xml} width={width} height={height} preserveAspectRatio="xMidYMid slice" /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // The thin line keeps white flags apart from a white ground.
  flag: { borderRadius: 3, overflow: 'hidden', outlineWidth: 1, outlineColor: 'rgba(11, 27, 42, 0.15)' },
});
