import { dialogField, openDialog } from '../browser/dialog';
import { handles } from '../browser/handles';
import { hasPage } from '../browser/page';
import type { SocialResult, SocialSignIn } from './types';

export type * from './types';

const names = { google: 'Google', facebook: 'Facebook', apple: 'Apple' };
type Provider = keyof typeof names;

/** Makes a token that the local operator takes for the provider's. */
const accept = (provider: Provider, email: string): SocialResult => {
  const token = `${provider}:${email}`;
  if (provider !== 'apple') return { outcome: 'signed-in', token };
  const [firstName = '', lastName = 'Rider'] = (email.split('@')[0] ?? '')
    .split(/[._-]/)
    .map((part) => part.charAt(0).toUpperCase() + part.slice(1));
  return { outcome: 'signed-in', token, email, firstName, lastName };
};

const ask = (provider: Provider): Promise<SocialResult> => {
  if (!hasPage) return Promise.resolve(accept(provider, handles.socialAccount));
  return new Promise((resolve, reject) => {
    const { field, input } = dialogField('Test account', handles.socialAccount, 'email');
    openDialog({
      role: 'dialog',
      title: `Continue with ${names[provider]}`,
      message: 'A stand-in for the provider. Any e-mail address will do.',
      content: [field],
      buttons: [
        { text: 'Cancel', style: 'cancel', press: () => resolve({ outcome: 'cancelled' }) },
        {
          text: 'Fail',
          style: 'destructive',
          press: () => reject(new Error(`${names[provider]} is not available`)),
        },
        { text: 'Continue', press: () => resolve(accept(provider, input.value.trim())) },
      ],
    });
  });
};

export const socialSignIn: SocialSignIn = {
  google: () => ask('google'),
  facebook: () => ask('facebook'),
  apple: () => ask('apple'),
  isAvailable: () => true,
};
