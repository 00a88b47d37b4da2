import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';

interface Props {
  icon: string;
  iconColor: string;
  title: string;
  description: string;
  testID?: string;
}

/** What the older map's dialogs say, above their buttons. */
export function NoticeFrame({
  icon,
  iconColor,
  title,
  description,
  testID,
  children,
}: PropsWithChildren<Props>) {
  return (
    <View style={styles.notice} testID={testID}>
      <View style={styles.header}>
        <View style={[styles.frame, { borderColor: Colors.colors.GRAY_200 }]}>
          <Icon name={icon} size={20} color={iconColor} />
        </View>
        <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
          {title}
        </Title>
      </View>
      <Text style={[styles.text, { color: ink(Colors.colors.GRAY_700) }]}>{description}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { gap: 20 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  frame: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
  },
  title: { flex: 1, fontSize: 18, lineHeight: 23, fontWeight: '700' },
  text: { fontSize: 15, lineHeight: 21 },
});
