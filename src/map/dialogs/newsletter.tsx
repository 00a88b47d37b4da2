import { useEffect, useState } from 'react';
import { selectNewsletterOptionsSetting } from '#/backend/auth/selectors';
import { editCustomer } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { ConsentService } from '#/foundation/consent';
import { dispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/translations';
import { storage } from '#/platform/storage';
import { isRental } from '#/rental/ride-records';
import { isConsentSettled } from './conditions';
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

/** Whether riders want to hear from the operator is asked once on each phone, while they hold a vehicle. */
export function NewsletterQuestion() {
  const isOffered = useAppSelector((state) =>
    Boolean(selectNewsletterOptionsSetting(state)?.receiveNews?.enabled),
  );
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    if (isOffered) storage.getItem(ANSWERED).then((answer) => setOpen(!answer));
  }, [isOffered]);

  const isHolding = useAppSelector(({ map }) => isRental(map.rental) && map.rental.state === 'RESERVATION');
  const isFirst = useAppSelector((state) => isConsentSettled(state, ConsentService.isEnabled()));
  const { track } = useAnalytics();
  if (!isOpen || !isHolding || !isFirst) return null;

  const answer = (granted: boolean) => {
    track(AnalyticsEvent.ConsentChoiceSubmitted, { channel: 'newsletter', granted, surface: 'map_dialog' });
    setOpen(false);
    storage.setItem(ANSWERED, 'true');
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
