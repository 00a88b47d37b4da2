import type { Page } from '@playwright/test';
import type { Operator } from '../sandbox/operator';
import { secrets } from '../sandbox/secrets';

const expiryOf = (token: string) =>
  JSON.parse(Buffer.from(token.split('.')[1], 'base64url').toString()).exp as number;

/** Leaves on the phone what an earlier sign-in of this demo rider has left there. */
export async function keepSignIn(page: Page, { app, control }: Operator, name: string, tenant?: string) {
  const { uuid, domain } = control.tenant(tenant);
  const answer = await app.request(`/auth/api/${uuid}/sign-in-email`, {
    method: 'POST',
    body: JSON.stringify({
      email: `${name}@${domain}`,
      password: secrets.demoPassword,
    }),
  });
  if (!answer.ok) throw new Error(`"${name}" can't sign in: ${await answer.text()}`);
  const { accessToken, refreshToken } = (await answer.json()) as Record<string, string>;
  const kept = {
    TOKEN: accessToken,
    REFRESHTOKEN: refreshToken,
    EXPIRES: expiryOf(accessToken),
    EXPIRESREFRESH: expiryOf(refreshToken),
  };
  await page.addInitScript(
    ([tenant, texts]) => {
      // This runs only once: after a restart the phone holds what the app made of it.
      if (localStorage.getItem('rider:activeTenant')) return;
      localStorage.setItem('rider:activeTenant', tenant);
      for (const [key, text] of Object.entries(texts)) localStorage.setItem(`rider-secure:${key}`, `${text}`);
    },
    [uuid, kept] as const,
  );
}
