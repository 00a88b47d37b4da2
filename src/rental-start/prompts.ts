import { useCallback } from 'react';
import { Settings, useSettings } from '#/components/settings';
import type { RentalAddition, RentalType } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { showAlert } from '#/platform/alert';
import { selectBusiness, selectBusinessMembership } from '#/profile/business/selectors';
import { selectInsurance } from '#/rental/insurance';
import { useRentalAdditions } from './additions';

/** Puts one question to the rider, who has to choose one of two answers. */
const ask = <Answer>(title: string, message: string, answers: [text: string, answer: Answer][]) =>
  new Promise<Answer>((resolve) => {
    const buttons = answers.map(([text, answer]) => ({ text, onPress: () => resolve(answer) }));
    showAlert({ title, message, buttons, cancelable: false });
  });

/**
 * Offers protection to riders without it, where the operator wants that. Answers at once when there is nothing to
 * ask; what is offered with the vehicle is only looked up for who is asked.
 */
export function useInsuranceOptionPrompt() {
  const isPrompted = useSettings().hasSetting(
    Settings.ADDITIONS_INSURANCE,
    (setting) => setting?.insurancePrompt,
  );
  const isAlwaysInsured = useAppSelector(selectInsurance);
  return useCallback(
    async (findOffer: () => Promise<RentalAddition | undefined>, isChosen?: boolean) => {
      if (!isPrompted || isAlwaysInsured || isChosen || !(await findOffer())) return isChosen;
      return ask(strings('InsurancePrompt.title'), strings('InsurancePrompt.message'), [
        [strings('InsurancePrompt.confirm'), true],
        [strings('InsurancePrompt.decline'), false],
      ]);
    },
    [isPrompted, isAlwaysInsured],
  );
}

export function useInsurancePrompt(vehicleId?: number) {
  const prompt = useInsuranceOptionPrompt();
  const [addition] = useRentalAdditions(vehicleId).insuranceAdditions;
  return useCallback((isChosen?: boolean) => prompt(async () => addition, isChosen), [prompt, addition]);
}

/** Asks who pays, where the rider has the choice. Without the question there is no answer: the sheet's choice counts. */
export function usePaymentTypePrompt(onChoice?: (type: RentalType) => void) {
  const isOffered = useSettings().hasSetting(
    Settings.USER_ACCOUNTS,
    (setting) => setting?.businessAccounts.active,
  );
  const hasBusiness = useAppSelector((state) =>
    Boolean(selectBusiness(state) || selectBusinessMembership(state)),
  );
  return useCallback(async (): Promise<RentalType | undefined> => {
    if (!hasBusiness) return 'PERSONAL';
    if (!isOffered) return undefined;
    const type = await ask<RentalType>(strings('Payment.chooseType'), strings('Payment.personalOrBusiness'), [
      [strings('Payment.personal'), 'PERSONAL'],
      [strings('Payment.business'), 'BUSINESS'],
    ]);
    onChoice?.(type);
    return type;
  }, [isOffered, hasBusiness, onChoice]);
}
