/*
 * Decides when to put the newsletter question to a rider and saves the answer. A hook keeps two
 * notes on the phone, one that the question is due and one that it has been answered, and the
 * question is mounted only while the hook reports it due. Once mounted, it still renders nothing
 * until the map is at rest and the matter of consent is settled. An answer then closes it, writes
 * the note and sends the choice to the customer's record.
 */
import { useEffect, useState } from 'react';
import { selectNewsletterOptionsSetting } from '#/backend/auth/selectors';
import { editCustomer } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { ConsentService } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { notes } from '#/foundation/notes';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { isRental } from '#/rental/ride-records';
import { isConsentSettled } from './conditions';
import { useIsAtRest } from './rest';
import { ModalDialog } from './yes-no-dialog';

export const NewsletterTestID = createTestIDFactory('newsletter', {
  dialog: 'dialog',
  acceptButton: 'accept-button',
  declineButton: 'decline-button',
});
const testIDs = {
  dialog: NewsletterTestID.dialog,
  accept: NewsletterTestID.acceptButton,
  decline: NewsletterTestID.declineButton,
};

const ANSWERED = 'newslettersChecked';
const DUE = 'newslettersDue';

/** The question is due from the first vehicle that the rider holds until they have answered. */
function useIsDue() {
  const isOffered = useAppSelector((state) =>
    Boolean(selectNewsletterOptionsSetting(state)?.receiveNews?.enabled),
  );
  // A rental counts here only in the RESERVATION state.
  const isHolding = useAppSelector(({ map }) => isRental(map.rental) && map.rental.state === 'RESERVATION');
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    if (!isOffered) return;
    const look = async () => {
      if (await notes.read(ANSWERED)) return;
      // The note outlives the reservation. When that ends, the effect runs again with isHolding
      // false, and reading DUE still finds the question due, also after a restart.
      if (isHolding) await notes.write(DUE, 'true');
      setDue(isHolding || Boolean(await notes.read(DUE)));
    };
    look();
  }, [isOffered, isHolding]);
  // The effect returns early when the setting goes off and leaves isDue as it was, so isOffered is
  // checked here again.
  return [isDue && isOffered, () => setDue(false)] as const;
}

/** Whether riders want to hear from the operator is asked once on each phone, after they have held a vehicle. */
export function NewsletterQuestion() {
  const [isDue, end] = useIsDue();
  return isDue && <WaitingQuestion onAnswer={end} />;
}

function WaitingQuestion({ onAnswer }: { onAnswer(): void }) {
  const dispatch = useAppDispatch();
  const isAtRest = useIsAtRest();
  const isFirst = useAppSelector((state) => isConsentSettled(state, ConsentService.isEnabled()));
  const { track } = useAnalytics();
  if (!isAtRest || !isFirst) return null;

  const answer = (granted: boolean) => {
    track(AnalyticsEvent.ConsentChoiceSubmitted, { channel: 'newsletter', granted, surface: 'map_dialog' });
    // The parent's state goes first, so the dialog leaves without waiting for the note or the
    // request. A no is noted just like a yes.
    onAnswer();
    notes.write(ANSWERED, 'true');
    dispatch(editCustomer({ receiveNewsletter: granted }));
  };
  return (
    <ModalDialog
      testIDs={testIDs}
      isVisible
      title={strings('Newsletter.title')}
      description={strings('Newsletter.description')}
      onPressNo={() => answer(false)}
      onPressOk={() => answer(true)}
    />
  );
}
