import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { ScreenSafeArea, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';

interface InstructionProps {
  icon: string;
  iconColor?: string;
  title: string;
  description: string;
}

/** One thing that the rider does at the vehicle. */
export const Instruction = ({ icon, iconColor = ink(), title, description }: InstructionProps) => (
  <ScrollView contentContainerStyle={styles.instruction} showsVerticalScrollIndicator={false}>
    <Icon name={icon} size={50} color={iconColor} />
    <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
      {title}
    </Title>
    <Text style={[styles.description, { color: Colors.colors.GRAY }]}>{description}</Text>
  </ScrollView>
);

/** An instruction as a whole screen, with what to press below. */
export const InstructionScreen = ({
  children,
  testID,
  ...instruction
}: InstructionProps & { children?: ReactNode; testID?: string }) => (
  <ScreenSafeArea style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]} testID={testID}>
    <Instruction {...instruction} />
    <View style={styles.foot}>{children}</View>
  </ScreenSafeArea>
);

const styles = StyleSheet.create({
  screen: { flex: 1 },
  instruction: {
    flexGrow: 1,
    alignItems: 'center',
    paddingTop: 60,
    paddingBottom: 20,
    paddingHorizontal: 30,
  },
  title: { marginTop: 24, fontSize: 22, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  description: { marginTop: 12, fontSize: 14, lineHeight: 20, fontWeight: '500', textAlign: 'center' },
  foot: { paddingHorizontal: 30 },
});
