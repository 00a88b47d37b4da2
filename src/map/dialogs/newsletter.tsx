import { useDrawerStatus } from '@react-navigation/drawer';
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { isAuthorized, selectNewsletterOptionsSetting } from '#/backend/auth/selectors';
import { editCustomer } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { ConsentService } from '#/foundation/consent';
import { dispatch, useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/translations';
import { openAlert } from '#/platform/alert';
import { storage } from '#/platform/storage';
import { isRental } from '#/rental/ride-records';
import { subscribeTouches } from '../screen/touches';
import { useSheetStackContext } from '../sheets';
import { isAtRest, isConsentSettled } from './conditions';
import { useOpenDialogs } from './host';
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

/** Milliseconds without a touch. The question covers the whole screen, so it never comes under a moving thumb. */
const REST = 2000;

/** From the first vehicle that the rider holds, until they have answered. */
function useIsDue() {
  const isOffered = useAppSelector((state) =>
    Boolean(selectNewsletterOptionsSetting(state)?.receiveNews?.enabled),
  );
  const isHolding = useAppSelector(({ map }) => isRental(map.rental) && map.rental.state === 'RESERVATION');
  const [isDue, setDue] = useState(false);
  useEffect(() => {
    if (!isOffered) return;
    const look = async () => {
      if (await storage.getItem(ANSWERED)) return;
      if (isHolding) await storage.setItem(DUE, 'true');
      setDue(isHolding || Boolean(await storage.getItem(DUE)));
    };
    look().catch(() => {});
  }, [isOffered, isHolding]);
  return [isDue && isOffered, () => setDue(false)] as const;
}

/** Nothing but the map and the list of what is near, and the rider's hands off it for a moment. */
function useIsAtRest() {
  const open = useOpenDialogs();
  const isFree = useAppSelector((state) => isAuthorized(state) && isAtRest(state, open));
  const isSheetOpen = useSheetStackContext().state !== undefined;
  const isMapInFront = useIsFocused();
  const isMenuOpen = useDrawerStatus() === 'open';
  const mayRest = isFree && !isSheetOpen && isMapInFront && !isMenuOpen;

  const [isResting, setResting] = useState(false);
  useEffect(() => {
    if (!mayRest) return;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => (openAlert() ? wait() : setResting(true)), REST);
    };
    wait();
    const stop = subscribeTouches(wait);
    return () => {
      clearTimeout(timer);
      stop();
      setResting(false);
    };
  }, [mayRest]);
  return mayRest && isResting;
}

/** Whether riders want to hear from the operator is asked once on each phone, after they have held a vehicle. */
export function NewsletterQuestion() {
  const [isDue, end] = useIsDue();
  return isDue && <WaitingQuestion onAnswer={end} />;
}

function WaitingQuestion({ onAnswer }: { onAnswer(): void }) {
  const isAtRest = useIsAtRest();
  const isFirst = useAppSelector((state) => isConsentSettled(state, ConsentService.isEnabled()));
  const { track } = useAnalytics();
  if (!isAtRest || !isFirst) return null;

  const answer = (granted: boolean) => {
    track(AnalyticsEvent.ConsentChoiceSubmitted, { channel: 'newsletter', granted, surface: 'map_dialog' });
    onAnswer();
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
