/*
 * Lists who can pay for the trip, lets the rider pick one and writes the choice into the booking
 * request draft before the vehicle category step. Payment sources and group memberships are loaded
 * side by side, and listBookingTypes joins them once both are in. A tap keeps the item in local
 * state for the highlight and writes type, group code and an emptied reason to the draft. The
 * reason is typed into the chosen company's card and, where it is required, holds back the button
 * in the footer.
 */
import { useEffect, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { baseApi, useGetGroupMembershipsQuery } from '#/backend/queries';
import { FailedScreen, Screen } from '#/components/layouts';
import { useSettings } from '#/components/settings';
import { Button, Icon, Text, TextArea, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { DELETED_GROUP } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { BusinessGroup, PaymentSource, RentalType } from '#/foundation/records';
import { strings } from '#/foundation/texts/translations';
import { Card } from './card';
import { useBookingRequest } from './draft';
import { Waiting } from './waiting';

/**
 * The endpoint is added to the shared baseApi, so it uses the same cache as the other queries
 * there. It takes no argument and therefore has a single cache entry.
 */
const { useBookingRequestPaymentSourcesQuery } = baseApi.injectEndpoints({
  endpoints: (build) => ({
    bookingRequestPaymentSources: build.query<PaymentSource[], void>({
      query: () => ({ url: '/payment', isList: true }),
    }),
  }),
});

/** Who can pay for the trip. */
export interface BookingTypeItem {
  type: RentalType;
  /** The last digits of the rider's card. */
  cardNumber?: string;
  businessName?: string;
  businessCode?: string;
}

/** Those who can pay: the rider first, then each company that has let them in. */
export function listBookingTypes(sources: PaymentSource[], groups: BusinessGroup[]): BookingTypeItem[] {
  // The first active source counts. Without one, last4 and so cardNumber stay undefined, and the
  // personal card shows no card row; the rider can still choose it.
  const last4 = sources.find(({ state }) => state === 'ACTIVE')?.last4;
  return [
    { type: 'PERSONAL', cardNumber: last4 && `**** ${last4}` },
    ...groups
      .filter(({ approvalState, name }) => approvalState === 'APPROVED' && name !== DELETED_GROUP)
      .map(({ name, code }) => ({ type: 'BUSINESS' as const, businessName: name, businessCode: code })),
  ];
}

/**
 * Cards and memberships may have changed since the last visit, so opening the screen asks for them
 * again instead of relying on the cache.
 */
const anew = { refetchOnMountOrArgChange: true };

/** The second step: who pays. */
export function BookingTypeSelectionScreen() {
  const { track } = useAnalytics();
  const styles = useThemedStyles(stylesFn);
  const navigation = useAppNavigation();
  const reasonMode = useSettings().booking.reason?.businessUser || 'disabled';
  const { draft, setBookingType, setGroupCode, setBookingReason } = useBookingRequest();
  // Not read from the draft: a newly mounted screen has no card chosen, even if the draft already
  // holds a type.
  const [selected, setSelected] = useState<BookingTypeItem>();
  const sources = useBookingRequestPaymentSourcesQuery(undefined, anew);
  const groups = useGetGroupMembershipsQuery(undefined, anew);
  // A reason left from an earlier visit must not count for a new choice. The setter keeps its
  // identity for the life of the draft, so this runs on mount and not while the rider types.
  useEffect(() => setBookingReason(''), [setBookingReason]);

  // isFetching is also true during a refetch, so old data is not shown while new data is under
  // way, and a retry leads back to the waiting screen. The hooks all stand above these early
  // returns, as React needs the same hooks on every render.
  if (sources.isFetching || groups.isFetching) return <Waiting />;
  if (sources.isError || groups.isError) {
    return (
      <FailedScreen
        onRetry={() => {
          sources.refetch();
          groups.refetch();
        }}
      />
    );
  }
  // The group code is written for the personal item too, where it is undefined and so clears a
  // company chosen before. The draft merges each write into the latest state, so these calls don't
  // overwrite one another. Tapping the chosen card again also empties its reason.
  const select = (item: BookingTypeItem) => {
    setSelected(item);
    setGroupCode(item.businessCode);
    setBookingType(item.type);
    setBookingReason('');
  };
  // A reason of spaces alone counts as missing, since it is trimmed first. In an optional mode the
  // field is shown but doesn't hold the rider back.
  const lacksReason = selected?.type === 'BUSINESS' && reasonMode === 'required' && !draft.reason?.trim();
  const goOn = () => {
    if (!selected) return;
    track(AnalyticsEvent.TripTypeSelected, { rentalType: selected.type, flow: 'legacy' });
    navigation.navigate('VehicleCategorySelectionScreen');
  };
  return (
    <Screen
      padded={false}
      footer={
        <View style={styles.footer}>
          <Button fullWidth disabled={!selected || lacksReason} onPress={goOn}>
            {strings('Booking.nextStep')}
          </Button>
        </View>
      }
    >
      <ScrollView contentContainerStyle={styles.list} keyboardShouldPersistTaps="handled">
        {listBookingTypes(sources.data ?? [], groups.data ?? []).map((item) => {
          // listBookingTypes builds new objects on each render, so items are compared by value.
          // The type alone would mark every company at once; the code tells them apart, and for
          // the personal item both codes are undefined.
          const isSelected = item.type === selected?.type && item.businessCode === selected.businessCode;
          return (
            <BookingTypeSelectableCard
              key={item.businessCode ?? item.type}
              item={item}
              selected={isSelected}
              onPress={() => select(item)}
            >
              {isSelected && item.type === 'BUSINESS' && reasonMode !== 'disabled' ? (
                <TextArea
                  accessibilityLabel={strings('Booking.reason')}
                  placeholder={strings('Booking.reason')}
                  value={draft.reason}
                  onChangeText={setBookingReason}
                />
              ) : null}
            </BookingTypeSelectableCard>
          );
        })}
      </ScrollView>
    </Screen>
  );
}

interface CardProps {
  item: BookingTypeItem;
  selected: boolean;
  onPress(): void;
  children: React.ReactNode;
}

/**
 * The children lie outside the Pressable, so a tap into the reason field doesn't select the card
 * again, which would empty the reason.
 */
function BookingTypeSelectableCard({ item, selected, onPress, children }: CardProps) {
  const styles = useThemedStyles(stylesFn);
  const { type, cardNumber, businessName } = item;
  return (
    <Card selected={selected}>
      <Pressable
        accessibilityRole="radio"
        aria-checked={selected}
        // The card's edge takes the press as well.
        hitSlop={styles.choice.gap}
        onPress={onPress}
        style={styles.choice}
      >
        <View style={styles.row}>
          <Text size={4} color="text.600" style={styles.title}>
            {strings(type === 'BUSINESS' ? 'Bookings.bookingType.business' : 'Bookings.bookingType.personal')}
          </Text>
          <View style={[styles.ring, selected && styles.chosen]}>
            {selected ? <View style={styles.dot} /> : null}
          </View>
        </View>
        {cardNumber ? (
          <View style={styles.row}>
            <Icon name="credit-card" />
            <Text style={styles.title}>{cardNumber}</Text>
          </View>
        ) : null}
        {businessName ? <Text style={styles.bold}>{businessName}</Text> : null}
      </Pressable>
      {children}
    </Card>
  );
}

/**
 * The gap of choice also serves as the hitSlop of the Pressable, so changing it alters the touch
 * area too. The ring leaves 16 inside its borders, where the dot of 10 sits with 3 around it.
 */
const stylesFn = createWithTheme(({ colors: { contextual }, metrics: { spacing } }) => ({
  list: { gap: spacing.md, padding: spacing.md },
  footer: { padding: spacing.md },
  choice: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1 },
  bold: { fontWeight: '700' },
  ring: {
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 10,
    borderColor: contextual.text[400],
  },
  chosen: { borderColor: contextual.text[950] },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: contextual.text[950] },
}));
