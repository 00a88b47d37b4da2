/*
 * Names the elements of the sign-in forms for tests.
 */
import { createTestIDFactory } from '#/foundation/test-ids';

/**
 * Components refer to the keys, as the step bar does with `nextButton`, so a key has to be renamed
 * together with its uses.
 */
export const AuthTestID = createTestIDFactory('auth', {
  nextButton: 'next-button',
  loginButton: 'login-button',
  signUpButton: 'sign-up-button',
  welcomeTitle: 'welcome-title',
  signUpCloseButton: 'sign-up-close-button',
  signUpBackButton: 'sign-up-back-button',
  privacySwitch: 'privacy-switch',
  verifyEmailTitle: 'verify-email-title',
  resendEmailButton: 'resend-email-button',
  goToLoginButton: 'go-to-login-button',
  emailStep: 'email-step-view',
  emailInput: 'email-input',
  passwordInput: 'password-input',
});
