import { selectCustomer, selectCustomerInProgress } from '#/backend/auth/selectors';
import { ANY_VEHICLE, useGetRentalAdditionsQuery } from '#/backend/queries';
import { ModalBottom, ModalElements } from '#/components/legacy';
import { editCustomerWithoutRedirection } from '#/foundation/actions/auth';
import { INSURANCE } from '#/foundation/constants';
import { useAppNavigation } from '#/foundation/navigation';
import type { PaymentSource, RentalAddition } from '#/foundation/records';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { textOr } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

/**
 * The insurance on offer, in the operator's own words where it has some. Null when it offers other additions, but
 * no insurance.
 */
export function describeOffer(additions: RentalAddition[] = []): string | null {
  const insurance = additions.find(({ code }) => code === INSURANCE);
  if (additions.length && !insurance) return null;
  const description = String(insurance?.description || '');
  return textOr(`Insurance.${description}`, description || strings('Insurance.damageDesc'));
}

interface DamageProtectionModalProps {
  isOpen: boolean;
  closeModal(): void;
  /** The rider's cards; the first one pays. */
  cards: PaymentSource[];
  /** The dialog was opened from the map, which the rider then goes back to. */
  isFromMap?: boolean;
}

/** Insures the rider on every ride from now on, or ends that. */
export function DamageProtectionModal({
  isOpen,
  closeModal,
  cards,
  isFromMap = false,
}: DamageProtectionModalProps) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const { customProperties } = useAppSelector(selectCustomer);
  const inProgress = useAppSelector(selectCustomerInProgress);
  const { data: ofAny } = useGetRentalAdditionsQuery(ANY_VEHICLE, { skip: isFromMap });
  const ofVehicle = useAppSelector(({ map }) => map.getRentalAdditions.additions);
  const isInsured = customProperties?.insurance === true;
  // Whoever is insured can end it, also where only some vehicles come with it.
  const text = isInsured ? strings('Payment.cancelDesc') : describeOffer(isFromMap ? ofVehicle : ofAny);
  if (text === null) return null;

  const insure = (insurance: boolean) =>
    dispatch(editCustomerWithoutRedirection({ customProperties: { ...customProperties, insurance } }));
  const buy = () => {
    insure(true);
    if (isFromMap) navigation.navigate('Map');
    else navigation.navigate('Payment', { isOpen: false });
  };
  const cancel = () => {
    insure(false);
    closeModal();
  };

  return (
    <ModalBottom
      isOpen={isOpen}
      backButtonClose
      closeModal={closeModal}
      hasButton={!isInsured}
      buttonText={strings('Payment.buy')}
      buttonOnPress={buy}
      buttonDisabled={inProgress}
      buttonInProgress={inProgress}
      hasTextButton={isInsured}
      textButtonText={strings('Insurance.cancel')}
      textButtonOnPress={cancel}
    >
      <ModalElements.Header
        headerText={strings(isInsured ? 'Insurance.insurance' : 'Insurance.damageProtection')}
      />
      <ModalElements.Separator hasLine={isInsured} style={isInsured ? undefined : { marginVertical: 10 }} />
      <ModalElements.Text text={text} />
      <ModalElements.Card
        card={cards[0]}
        textButtonText={strings('Payment.switch')}
        textButtonOnPress={() => {
          closeModal();
          navigation.navigate('Payment', { isOpen: false });
        }}
      />
      <ModalElements.Separator hasLine />
      {!isInsured && <ModalElements.Text isParagraph text={strings('Insurance.damageCond')} />}
    </ModalBottom>
  );
}
