/*
 * Explains booking at stations to riders who are new to it, either when they switch to that mode
 * or when the app begins in it. Both ways meet in the dialogs' shared flag isStationModeNew: a
 * change of mode sets it from the result of setAppMode, and the start sets it after a wait for a
 * quiet moment. Closing clears the flag and writes the MODE_INFO_SEEN note, which the check at the
 * start reads the next time.
 */
import { useCallback, useEffect, useState } from 'react';
import { Modal } from 'react-native';
import { isAuthorized, selectBooking } from '#/backend/auth/selectors';
import { InfoDialog } from '#/components/legacy';
import { ConsentService } from '#/foundation/analytics/consent';
import { notes } from '#/foundation/notes';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { Tutorial } from '#/onboarding/tutorial';
import { type AppMode, setModeDialogChecked } from '#/rental/actions';
import { MODE_INFO_SEEN, useSetAppMode } from '../app-mode';
import { MapTestID } from '../test-ids';
import { isConsentSettled } from './conditions';
import { useChangeDialogs, useOpenDialogs } from './host';
import { useIsAtRest } from './rest';

/** Changes the mode, and explains the stations to who comes there for the first time. */
export function useChangeMode() {
  const setAppMode = useSetAppMode();
  const change = useChangeDialogs();
  return async (mode: Exclude<AppMode, 'CUSTOM_LOCATION'>) =>
    change({ isStationModeNew: await setAppMode(mode) });
}

/** The introduction waits until a signed-in rider has nothing else to see to: a ride or new terms come first. */
function WaitingIntroduction({ onRest }: { onRest(): void }) {
  const isAtRest = useIsAtRest();
  const isVisitor = useAppSelector((state) => !isAuthorized(state));
  // useIsAtRest stays false for anyone who isn't signed in, so without the second condition a
  // visitor would wait for ever.
  const mayCome = isAtRest || isVisitor;
  useEffect(() => {
    if (mayCome) onRest();
  }, [mayCome, onRest]);
  return null;
}

/** What it means to book a vehicle at a station. */
export function StationIntroduction() {
  const dispatch = useAppDispatch();
  const { isStationModeNew } = useOpenDialogs();
  const change = useChangeDialogs();
  const isFirst = useAppSelector((state) => isConsentSettled(state, ConsentService.isEnabled()));
  const hasTutorial = useAppSelector((state) => selectBooking(state).showBookingTutorial);

  const [isWaiting, setWaiting] = useState(false);
  const isAtStations = useAppSelector(({ map }) => map.appMode === 'STATION_BASED');
  const isBooking = useAppSelector(({ map }) => map.openBookingDialog);
  // Who came by a link and books already needs no introduction any more.
  useEffect(() => {
    if (isBooking) setWaiting(false);
  }, [isBooking]);
  // The effect in WaitingIntroduction depends on this function. useCallback keeps it the same
  // between renders as long as change is, so the effect doesn't run again without need.
  const begin = useCallback(() => {
    setWaiting(false);
    change({ isStationModeNew: true });
  }, [change]);

  // Some operators begin with the stations.
  useEffect(() => {
    const { isModeDialogChecked, appMode } = getState().map;
    // The flag lives in the store, so a later mount skips the check. It is set before the mode is
    // looked at: whoever begins in another mode gets the introduction through useChangeMode
    // instead.
    if (isModeDialogChecked) return;
    dispatch(setModeDialogChecked());
    if (appMode !== 'STATION_BASED') return;
    notes.read(MODE_INFO_SEEN).then((seen) => setWaiting(!seen));
  }, []);

  // Leaving the stations takes the waiting part away but keeps isWaiting, so the wait resumes when
  // the rider comes back.
  if (isWaiting && isAtStations) return <WaitingIntroduction onRest={begin} />;
  // While consent is unsettled the flag stays set, and the introduction appears as soon as that
  // changes.
  if (!isStationModeNew || !isFirst) return null;
  const close = () => {
    change({ isStationModeNew: false });
    notes.write(MODE_INFO_SEEN, 'true');
  };
  return (
    <Modal animationType="slide" statusBarTranslucent navigationBarTranslucent onRequestClose={close}>
      {hasTutorial ? (
        <Tutorial onClose={close} />
      ) : (
        <InfoDialog
          iconName="calendar"
          text={strings('Bookings.modeInfoDialog.headerTitle')}
          description={strings('Bookings.modeInfoDialog.description')}
          buttonText={strings('Bookings.modeInfoDialog.getStarted')}
          buttonOnPress={close}
          buttonTestID={MapTestID.modeInfoDialogButton}
        />
      )}
    </Modal>
  );
}
