/*
 * Lists the cards of the shown ride that have a PIN, a row for each. They come from a query by the
 * ride's id, and the filter that drops cards without a PIN also narrows their type, so that a row
 * can hand the PIN on as a plain string. In a row, the PIN can be shown or hidden in place, while
 * the row itself and its arrow open the details sheet. Both actions are tracked with the same ride
 * id and card type.
 */
import { skipToken } from '@reduxjs/toolkit/query';
import { useGetVehicleCardsQuery } from '#/backend/queries/vehicle-cards';
import { ActionRow } from '#/components/action-row';
import { Icon, PressableWithScale, Text } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { VehicleCard } from '#/foundation/records';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useSheetNavigation } from '#/map/sheets';
import { getVehicleCardLabel } from '../card-labels';
import { RevealablePin } from './revealable-pin';
import { useShownRental } from './view';

type CardWithPin = VehicleCard & { pin: string };

/**
 * No list, as before the query has answered, counts as an empty one. An empty PIN is dropped like
 * a missing one: of cards with '1234', '' and `undefined`, the first remains.
 */
export const getVehicleCardsWithPin = (cards: VehicleCard[] = []) =>
  cards.filter((card): card is CardWithPin => Boolean(card.pin));

/**
 * The defaults put an empty text where provider or number is undefined, so that the word
 * "undefined" can't end up in the label.
 */
export const getVehicleCardSecondaryLabel = ({ type, provider = '', cardNumber: number = '' }: VehicleCard) =>
  strings('VehicleSheets.vehicleCards.secondaryLabel', { type: getVehicleCardLabel(type), provider, number });

/** Cards for fuel, charging or parking that lie in the vehicle, with their PINs. */
export function ActiveRentalVehicleCards() {
  // Without a ride there is no id to ask with, and `skipToken` below then holds the request back.
  // The hook itself still has to run, which is why the early return comes after it.
  const rentalId = useShownRental()?.id;
  // `currentData` never holds the cards of another ride.
  const { currentData: cards } = useGetVehicleCardsQuery(rentalId ?? skipToken);
  if (!rentalId) return null;
  return getVehicleCardsWithPin(cards).map((card) => (
    <VehicleCardRow key={card.id} card={card} rentalId={rentalId} />
  ));
}

function VehicleCardRow({ card, rentalId }: { card: CardWithPin; rentalId: number }) {
  const { track } = useAnalytics();
  const { navigate } = useSheetNavigation();
  const about = { rentalId, cardType: card.type };
  const label = getVehicleCardSecondaryLabel(card);
  // Serves both the row and its arrow. The PIN is a pressable of its own inside the row, so a tap
  // on it toggles the PIN instead of coming here.
  const open = () => {
    track(AnalyticsEvent.VehicleCardDetailsOpened, about);
    navigate('VehicleCardDetails', { card });
  };
  return (
    <ActionRow
      icon="CreditCard"
      title={
        <RevealablePin
          pin={card.pin}
          onToggle={(visible) => track(AnalyticsEvent.VehicleCardPinToggled, { ...about, visible })}
        />
      }
      subtitle={
        <Text variant="paragraph.xSmall" color="text.soft" numberOfLines={2}>
          {label}
        </Text>
      }
      trailing={
        <PressableWithScale accessibilityRole="button" accessibilityLabel={label} hitSlop={12} onPress={open}>
          <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" />
        </PressableWithScale>
      }
      hasButtons
      onPress={open}
    />
  );
}
