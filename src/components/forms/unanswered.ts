/*
 * Tells the rider when a sign-in or profile request got no answer. The hook listens for the
 * failure actions while its screen is focused and passes their payload to `alertUnanswered`, which
 * can also be called directly.
 */
import { useIsFocused } from '@react-navigation/native';
import { isAnyOf } from '@reduxjs/toolkit';
import { useEffect } from 'react';
import {
  createSignInWithEmailOTPFail,
  createSignInWithPhoneFail,
  editCustomerFail,
  forgotPasswordUserFail,
  loginUserFail,
  signInWithEmailOTPFail,
  signInWithPhoneFail,
  signUpCustomerFail,
} from '#/foundation/actions/auth';
import { toFailure } from '#/foundation/failure';
import { addAppListener } from '#/foundation/listeners';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/translations';
import { showAlert } from '#/platform/alert';

/** What the operator refuses, it explains itself. Where no answer comes, nobody else would say a word. */
export function alertUnanswered(error: unknown) {
  // Any status means that an answer came, so a 400 or a 500 shows no alert here.
  if (toFailure(error).status !== null) return;
  showAlert({
    title: strings('Alert.slowInternetConnectionTitle'),
    message: strings('Alert.slowInternetConnectionMessage'),
  });
}

const hasFailed = isAnyOf(
  createSignInWithEmailOTPFail,
  createSignInWithPhoneFail,
  editCustomerFail,
  forgotPasswordUserFail,
  loginUserFail,
  signInWithEmailOTPFail,
  signInWithPhoneFail,
  signUpCustomerFail,
);

/** For the screen that the rider sees, whatever it has asked for. */
export function useUnansweredAlert() {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  useEffect(() => {
    // Screens lower in the stack stay mounted; without this check each of them would show its own
    // alert.
    if (!isFocused) return;
    // The listener middleware returns a function that unsubscribes, hence the cast. As the
    // effect's cleanup it runs on blur and on unmount.
    const stop = dispatch(
      addAppListener({ matcher: hasFailed, effect: ({ payload }) => alertUnanswered(payload) }),
    ) as unknown as () => void;
    return stop;
  }, [dispatch, isFocused]);
}
