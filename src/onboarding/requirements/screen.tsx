import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { HeadedPage } from '#/components/layouts';
import { Card, ListRow, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { type RouteOf, useAppNavigation } from '#/foundation/navigation';
import type { RentalRequirement } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { isLicenseRejectedSelector } from '../verification/licence';
import { toBlockerCodes } from './blocker-codes';
import { buildRequirementCards, type RequirementCard } from './cards';
import { RentalRequirementsTestID } from './test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** `ui` names the sheet that led here, for reports. */
    Status: { requirements?: RentalRequirement[]; ui?: 'sheet' | 'legacy' } | undefined;
  }
}

export const statusScreenNavigationOptions = { headerShown: false };

/** What keeps the rider from renting, and the ways to settle it. */
export function StatusScreen({ route: { params } }: { route: RouteOf<'Status'> }) {
  const navigation = useAppNavigation();
  const { track } = useAnalytics();
  const [{ requirements = [], ui }] = useState(params ?? {});
  const [cards] = useState(() =>
    buildRequirementCards(requirements, Boolean(isLicenseRejectedSelector(getState()))),
  );
  useEffect(() => {
    if (!ui || !requirements.length) return;
    const blocker = requirements.map(({ rentalRequirement }) => rentalRequirement).join(',');
    track(AnalyticsEvent.RentalBlockerViewed, { blocker, blockerCodes: toBlockerCodes(requirements), ui });
  }, []);
  return (
    <HeadedPage
      title={strings('Status.screenTitle')}
      onBack={() => navigation.goBack()}
      backTestID={RentalRequirementsTestID.backButton}
      testID={RentalRequirementsTestID.screen}
    >
      {cards.map((card) => (
        <StatusCard key={card.key} card={card} />
      ))}
    </HeadedPage>
  );
}

function StatusCard({ card }: { card: RequirementCard }) {
  const styles = useStyles(sheet);
  const navigation = useAppNavigation();
  const { title, icon, screen, navigationLabel, messages, isAge } = card;
  return (
    <Card testID={RentalRequirementsTestID.item}>
      <Card.Content style={styles.texts}>
        {title ? (
          <Text accessibilityRole="header" variant="label.large">
            {title}
          </Text>
        ) : null}
        <Messages messages={messages} isAge={isAge} />
      </Card.Content>
      {screen && navigationLabel ? (
        <ListRow
          icon={icon}
          title={navigationLabel}
          onPress={() => navigation.navigate(screen)}
          testID={RentalRequirementsTestID.itemAction}
        />
      ) : null}
    </Card>
  );
}

function Messages({ messages, isAge }: Pick<RequirementCard, 'messages' | 'isAge'>) {
  const styles = useStyles(sheet);
  const [only = '', ...more] = messages;
  if (more.length) {
    return [...new Set(messages)].map((message) => (
      <View key={message} style={styles.point}>
        <View style={styles.bullet} />
        <Text variant="paragraph.small" style={styles.shrinking}>
          {message}
        </Text>
      </View>
    ));
  }
  // The second sentence says from which age on.
  const sentences = isAge ? only.split('. ') : [only];
  return sentences.filter(Boolean).map((sentence, index) => (
    <Text key={sentence} variant="paragraph.small" fontWeight={index === 1 ? 'bold' : undefined}>
      {sentence}
    </Text>
  ));
}

const BULLET = 6;

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  texts: { gap: spacing['2'] },
  point: { flexDirection: 'row', gap: spacing['2'] },
  bullet: {
    width: BULLET,
    height: BULLET,
    marginTop: BULLET + 1,
    borderRadius: borderRadius.round,
    backgroundColor: colors.text.strong,
  },
  shrinking: { flexShrink: 1 },
}));
