import { useState } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { stylesHeadings } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, ScreenSafeArea, Text, Title } from '#/components/legacy';
import { buttonInk, ink } from '#/components/legacy/ink';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { businessHeader } from './header';

const frequencies = ['BusinessAccount.businessWeekly', 'BusinessAccount.businessMonthly'] as const;

/** Asks how often the company hears of its rides. Nothing leads here yet, and no backend takes the answer. */
export function BusinessTravelReports() {
  const navigation = useAppNavigation();
  const [selected, select] = useState(0);
  useBackButton(() => navigation.goBack());
  const { GRAY, SUCCESS } = Colors.colors;
  const { HeadingTwo, paragraph } = stylesHeadings(Colors.colors);
  return (
    <FormScreen
      footer={
        <ScreenSafeArea style={styles.footer}>
          <ButtonSubmit text="Next" />
        </ScreenSafeArea>
      }
    >
      <Title accessibilityRole="header" style={HeadingTwo}>
        {strings('BusinessAccount.businessTravelReports')}
      </Title>
      <Text style={[paragraph, styles.question]}>{strings('BusinessAccount.businessTravelParagraph')}</Text>
      {frequencies.map((name, index) => {
        const isSelected = index === selected;
        return (
          <TouchableOpacity
            key={name}
            accessibilityRole="radio"
            aria-checked={isSelected}
            onPress={() => select(index)}
            style={[styles.option, { borderColor: isSelected ? SUCCESS : GRAY }]}
          >
            <Text style={[styles.optionText, { color: ink() }]}>{strings(name)}</Text>
            <View
              style={[
                styles.mark,
                { borderColor: isSelected ? SUCCESS : GRAY },
                isSelected && { backgroundColor: SUCCESS },
              ]}
            >
              {isSelected && <Icon name="check" size={16} color={buttonInk(SUCCESS)} />}
            </View>
          </TouchableOpacity>
        );
      })}
    </FormScreen>
  );
}

export const businessTravelReportsNavigationOptions = businessHeader({
  title: 'BusinessAccount.businessProfile',
  back: 'BusinessPayment',
  canClose: true,
});

const styles = StyleSheet.create({
  question: { marginTop: 12, marginBottom: 20 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    minHeight: 56,
    marginBottom: 12,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 8,
  },
  optionText: { flexShrink: 1, fontSize: 16, fontWeight: '500' },
  mark: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 12,
  },
  footer: { paddingHorizontal: 30, paddingTop: 12 },
});
