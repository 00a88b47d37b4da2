import { type ReactNode, useId } from 'react';
import { View } from 'react-native';
import { Defs, LinearGradient, Rect, Stop, Svg } from 'react-native-svg';
import { Settings, useSettings } from '#/components/settings';
import { Figure, Icon, Image, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { INSURANCE, MAP_DEFAULT_THEME, MAP_STYLE_PREFIX, MAPBOX_THEME } from '#/foundation/constants';
import { dayjs } from '#/foundation/dates';
import type { Rental } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getPriceWithCurrency } from '#/foundation/texts/prices';
import { limitTextLength } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';
import { getVehicleIndicator } from '#/foundation/texts/vehicle-names';
import {
  type AppliedRebate,
  describeRebate,
  getDistanceString,
  getDurationString,
  getSubtotal,
  getTotal,
  type PastRide,
  startOf,
} from './costs';
import { FixedPrice, TaxTransparency } from './prices';
import { Tag } from './tag';

interface Props {
  data: Rental;
  /** Shows what makes up the price, and the ride's number at the foot. */
  isDetails?: boolean;
  /** Shows the details without the foot, for a ride that has just ended. */
  isSummary?: boolean;
  children?: ReactNode;
}

/** A ride that is over: where it went, how long it took, what it cost. */
export function ListItemRentals({ data, isDetails = false, isSummary = false, children }: Props) {
  const ride = data as PastRide;
  const styles = useStyles(sheet);
  const showsPrice = useSettings().hasSetting(Settings.RENTAL, (setting) => setting.displayRentalPrice);
  // Booked rides say who pays in a member apart from their type.
  const payer = [ride.type, ride.rentalType].includes('BUSINESS') ? 'Briefcase' : 'User';
  const amount = isDetails ? getSubtotal(ride) : ride.price?.priceGross;
  const rebates = isDetails ? (ride.appliedRebates ?? []) : [];
  return (
    <View style={styles.card}>
      {ride.imageOfRouteUrl ? <Route ride={ride} uri={ride.imageOfRouteUrl} showsDate={!isDetails} /> : null}
      <View style={styles.badge}>
        {ride.additions?.includes(INSURANCE) ? <Tag icon="Shield" icon2={payer} /> : <Tag icon={payer} />}
      </View>
      <View style={[styles.facts, !ride.imageOfRouteUrl && styles.besideBadge]}>
        <Fact label={strings('Bookings.distance')} value={getDistanceString(ride.distance)} />
        <Fact label={strings('Bookings.time')} value={getDurationString(ride)} />
        {showsPrice && (
          <Fact
            label={strings(isDetails ? 'Bookings.subtotal' : 'Bookings.cost')}
            value={getPriceWithCurrency(amount, ride.currency, 2)}
          />
        )}
      </View>
      {rebates.length > 0 && <View style={styles.line} />}
      {rebates.length > 0 && showsPrice && <Rebates ride={ride} rebates={rebates} />}
      {children}
      {isDetails && !isSummary && <Foot ride={ride} />}
    </View>
  );
}

function Fact({ label, value }: { label: string; value: string }) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.fact}>
      <Text variant="paragraph.xSmall" color="text.sub">
        {label}
      </Text>
      <Figure value={value} size="medium" style={styles.value} />
    </View>
  );
}

const [, ownStyle = ''] = MAPBOX_THEME.split(MAP_STYLE_PREFIX);

function Route({ ride, uri, showsDate }: { ride: PastRide; uri: string; showsDate: boolean }) {
  const styles = useStyles(sheet);
  const { colors } = useTheme();
  const identifier = useSettings().getSetting(Settings.VEHICLES, (setting) => setting.identifier);
  const category = useAppSelector(({ map }) =>
    map.vehiclesCategories.categories.find(({ id }) => id === ride.vehicle?.categoryId),
  );
  const start = startOf(ride);
  const ground = colors.bg.white;
  // The fade needs an id of its own, since the same ride may stand in the list behind this screen.
  const fade = useId();
  return (
    <View style={styles.route}>
      <Image
        source={{ uri: uri.replace(MAP_DEFAULT_THEME, ownStyle) }}
        // The key keeps a long list from showing the picture of the ride that had this card before.
        recyclingKey={uri}
        resizeMode="stretch"
        style={styles.picture}
      />
      <Svg width="100%" height={FADE} style={styles.fade}>
        <Defs>
          <LinearGradient id={fade} x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={ground} stopOpacity="0" />
            <Stop offset="0.7" stopColor={ground} stopOpacity="1" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${fade})`} />
      </Svg>
      <Text variant="label.medium" numberOfLines={1} style={styles.vehicle}>
        {getVehicleIndicator(identifier, ride.vehicle, category)}
      </Text>
      {showsDate && start ? (
        <View style={styles.date}>
          <Text variant="label.small">{dayjs(start).format(strings('DateFormat.dmy') || 'L')}</Text>
        </View>
      ) : null}
    </View>
  );
}

function Rebates({ ride, rebates }: { ride: PastRide; rebates: AppliedRebate[] }) {
  const styles = useStyles(sheet);
  const { total, tax } = getTotal(ride);
  return (
    <View style={styles.costs}>
      {rebates.map((rebate, index) => {
        const line = describeRebate(rebate);
        return line ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: rebates have no ids, and the list never changes
          <View key={index} style={styles.row}>
            <Icon name={line.icon} size={22} color="success.base" />
            <Text variant="paragraph.small" style={styles.title}>
              {limitTextLength(line.title, 20)}
            </Text>
            <Figure size="small" value={`-${getPriceWithCurrency(rebate.amountGross, ride.currency, 2)}`} />
          </View>
        ) : null;
      })}
      <View style={styles.line} />
      {typeof total === 'number' && (
        <View style={styles.total}>
          <View style={styles.row}>
            <Text variant="paragraph.small" style={styles.title}>
              {strings('Bookings.total')}:
            </Text>
            <FixedPrice value={total} currency={ride.currency} size="large" style={styles.value} />
          </View>
          {typeof tax === 'number' && (
            <View style={styles.tax}>
              <TaxTransparency value={tax} currency={ride.currency} />
            </View>
          )}
        </View>
      )}
    </View>
  );
}

function Foot({ ride }: { ride: PastRide }) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.foot}>
      <Text variant="paragraph.xSmall" color="#FFFFFF">
        {strings('Bookings.id')}: {ride.id}
      </Text>
      {ride.vehicle?.licensePlate ? (
        <View style={styles.plate}>
          <Text variant="paragraph.xSmall" color="#FFFFFF">
            {strings('Bookings.number')}: {ride.vehicle.licensePlate}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const FADE = 56;

const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.md,
    backgroundColor: colors.bg.white,
  },
  badge: { position: 'absolute', top: spacing['3'], end: spacing['3'] },
  route: { height: 210 },
  picture: { flex: 1, opacity: 0.8 },
  fade: { position: 'absolute', bottom: 0 },
  vehicle: { position: 'absolute', bottom: spacing['1'], start: spacing['4'], end: spacing['4'] },
  // The date has a ground of its own: the map below it may have any colour.
  date: {
    position: 'absolute',
    top: spacing['3'],
    start: spacing['3'],
    paddingVertical: spacing['1'],
    paddingHorizontal: spacing['2'],
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.white,
  },
  facts: { flexDirection: 'row', gap: spacing['3'], padding: spacing['4'] },
  besideBadge: { paddingTop: spacing['12'] },
  fact: { flex: 1, gap: spacing['0.5'] },
  value: { maxWidth: '100%' },
  line: { height: 1, marginHorizontal: spacing['4'], backgroundColor: colors.stroke.soft },
  costs: { gap: spacing['3'], paddingVertical: spacing['4'] },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing['2'], paddingHorizontal: spacing['4'] },
  title: { flex: 1 },
  total: { gap: spacing['0.5'] },
  tax: { alignItems: 'flex-end', paddingHorizontal: spacing['4'] },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing['2'],
    paddingVertical: spacing['3'],
    paddingHorizontal: spacing['4'],
    backgroundColor: '#171717',
  },
  plate: {
    paddingHorizontal: spacing['2'],
    borderWidth: 1,
    borderColor: '#FFFFFF',
    borderRadius: borderRadius.xs,
  },
}));
