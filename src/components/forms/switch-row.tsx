import { Pressable, StyleSheet, Switch, View } from 'react-native';
import { Colors } from '#/design/theming/legacy-palette';
import { getWritingDirection } from '#/foundation/texts/layout-direction';
import { ink } from '../legacy/ink';
import { Markdown } from './markdown';

interface SwitchRowProps {
  value: boolean;
  onValueChange(value: boolean): void;
  markdownText?: string;
  testID?: string;
}

const withoutLinks = (text: string) => text.replace(/\[([^\]]*)\]\([^)]*\)/g, '$1').trim();

/** A text that the rider agrees to, with a switch. Without a text there is nothing to agree to. */
export function SwitchRow({ value, onValueChange, markdownText = '', testID }: SwitchRowProps) {
  if (!markdownText) return null;
  const { BLACK_500, PRIMARY, WHITE } = Colors.colors;
  // `activeThumbColor` is for browsers, which otherwise paint the thumb of a switch that is on in a colour of
  // their own.
  const thumb = { thumbColor: WHITE, activeThumbColor: WHITE };
  const around = { accessible: false, tabIndex: -1, onPress: () => onValueChange(!value) } as const;
  return (
    <View style={styles.row}>
      <Pressable {...around} style={styles.text}>
        <Markdown
          style={{ color: ink(), fontSize: 14, fontWeight: '500', writingDirection: getWritingDirection() }}
        >
          {markdownText}
        </Markdown>
      </Pressable>
      <View style={styles.side}>
        {/* The area around the switch can be pressed too: the switch itself is smaller than a finger. */}
        <Pressable {...around} style={StyleSheet.absoluteFill} />
        <Switch
          {...thumb}
          accessibilityLabel={withoutLinks(markdownText)}
          ios_backgroundColor={BLACK_500}
          onValueChange={onValueChange}
          style={styles.switch}
          testID={testID}
          trackColor={{ false: BLACK_500, true: PRIMARY }}
          value={value}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  side: { minWidth: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  text: { flex: 1, justifyContent: 'center', minHeight: 44 },
  switch: { transform: [{ scale: 0.8 }] },
});
