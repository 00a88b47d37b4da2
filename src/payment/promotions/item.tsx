import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/legacy';
import { cardShadow } from '#/components/legacy/shadows';
import { Colors } from '#/design/theming/legacy-palette';
import { inkOn } from '#/design/tokens/colors';
import { getFormattedDate } from '#/foundation/dates';
import type { Voucher } from '#/foundation/records';
import { getResolvedLanguage, strings } from '#/foundation/texts/translations';
import VoucherBenefitText from '../products/vouchers-held/benefit-text';
import { statusText } from '../products/vouchers-held/status-label';
import { StatusBadge } from './status-badge';

const bad = { stripColorKey: 'DANGER_300' } as const;

export const STATUS_BADGE_MAP = {
  ACTIVE: { variant: 'active', stripColorKey: 'GREEN_300' },
  PENDING: { variant: 'pending', stripColorKey: 'PAPAYA_WHIP' },
  EXPIRED: { variant: 'expired', ...bad },
  USED_UP: { variant: 'expired', ...bad },
  CANCELED: { variant: 'cancelled', ...bad },
} as const;

/** A date in words. English has words between the numbers; other languages write such dates in their own way. */
const formatDate = (date: string, english: string, otherwise: string) =>
  getFormattedDate(date, /^en\b/.test(getResolvedLanguage() ?? 'en') ? english : otherwise);

/** A voucher that the rider got for a code. */
export function PromotionItem({ data }: { data: Voucher }) {
  const { name, status = '', validFrom, validUntil } = data;
  const look = status in STATUS_BADGE_MAP && STATUS_BADGE_MAP[status as keyof typeof STATUS_BADGE_MAP];
  const { BLACK, GRAY_700, WHITE } = Colors.colors;
  const strip = look ? Colors.colors[look.stripColorKey] : WHITE;
  const grey = { color: inkOn(WHITE, GRAY_700) };
  return (
    <View style={[styles.card, { backgroundColor: WHITE }]}>
      <View style={styles.words}>
        <Text style={[styles.name, { color: inkOn(WHITE, BLACK) }]}>{name}</Text>
        <VoucherBenefitText voucherable={data} />
        <Text style={[styles.small, grey]}>
          {validFrom &&
            `${strings('Promotions.starts')} ${formatDate(validFrom, 'MMM DD, YYYY [at] hh:mm A', 'lll')}`}
        </Text>
      </View>
      {(look || validUntil) && (
        <View style={[styles.strip, { backgroundColor: strip }]}>
          {look && <StatusBadge variant={look.variant} label={statusText(status)} />}
          {validUntil && (
            <Text style={[styles.until, { color: inkOn(strip, BLACK) }]}>
              {`${strings('Promotions.validUntil')}: ${formatDate(validUntil, 'Do [of] MMMM', 'D. MMMM')}`}
            </Text>
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: 8, marginBottom: 16, ...cardShadow },
  words: { padding: 16, gap: 4 },
  name: { fontSize: 16, fontWeight: '700' },
  small: { fontSize: 12 },
  strip: {
    minHeight: 36,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderBottomStartRadius: 8,
    borderBottomEndRadius: 8,
  },
  until: { flexGrow: 1, fontSize: 13, textAlign: 'right' },
});
