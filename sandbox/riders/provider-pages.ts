/*
 * Plays the web pages of outside companies that the app opens. The provider page reads a signed
 * token, greets the rider it belongs to, and marks the outside check as passed when the form comes
 * back. The verification page changes no record here: it only posts the chosen result to the
 * window around it. The portal pages show what the app handed over, either as request headers or
 * as a session that the page's script takes from a message or looks for twice a second.
 */
import { html, raw } from 'hono/html';
import { type Call, refuse, type Subsystem } from '../engine/http';
import { page } from '../engine/page';
import { findRider } from './riders';
import { readPageToken } from './tokens';

/** Finds the rider whose signed data the app has handed to the page. */
function visitorOf(c: Call, token: string) {
  // The address of these pages names no tenant, so the token is tried against each one until it
  // yields a rider. A token that fits none, an empty one included, ends in the refusal.
  for (const tenant of c.var.state.tenants) {
    const id = readPageToken(tenant, token);
    const rider = id && findRider(tenant, (one) => one.id === id);
    if (rider) return rider;
  }
  return refuse(401, 'PG401', 'Please open this page from the app.');
}

/** Pages of companies that an operator works with: they check riders, or sell them something. */
export const providerPages: Subsystem = {
  outside(routes) {
    routes.get('/pages/provider', (c) => {
      // The token may come in the address or in the header that the signed customer data provides;
      // the address wins when both are there.
      const token = c.req.query('signed-user-data') ?? c.req.header('jwt') ?? '';
      const { customer } = visitorOf(c, token);
      return page(
        c,
        'Island Rail',
        html`<h1>Island Rail</h1>
          <form method="post"><section>
            <h2>Hello ${customer.firstName || 'rider'}</h2>
            <p>Connect your rail card and we tell ${customer.email} who you are.</p>
            <input type="hidden" name="token" value="${token}" />
            <button>Connect</button>
          </section></form>`,
      );
    });
    routes.post('/pages/provider', async (c) => {
      const { token } = await c.req.parseBody();
      // The token travels through the hidden field of the form and is read again here, since
      // nothing is remembered between the two requests. VERIFIED is the value that closes the
      // "external" step of onboarding.
      visitorOf(c, String(token)).customer.customExternalVerificationState = 'VERIFIED';
      return page(
        c,
        'Connected',
        html`<h1>Connected</h1><p>You can close this page and go on in the app.</p>`,
      );
    });

    // The app shows this page inside itself and waits for its message.
    routes.get('/pages/external-verification', (c) => {
      // Inside the app the message goes to the React Native web view; in a browser frame, where
      // that object is missing, it goes to the parent window. The result is placed between single
      // quotes, so it has to be a plain word.
      const answer = (result: string) =>
        `(window.ReactNativeWebView ?? window.parent).postMessage(JSON.stringify({verificationResult: '${result}'}), '*')`;
      // The script is passed as raw text, which the html helper doesn't escape. A double quote in
      // it would end the onclick attribute early, so it is replaced by hand.
      const button = (result: string, text: string) =>
        html`<button class="quiet" onclick="${raw(answer(result).replaceAll('"', '&quot;'))}">${text}</button>`;
      return page(
        c,
        'Verification',
        html`<h1>Who are you?</h1>
          <section>
            <p>A stand-in for the operator's own check.</p>
            ${button('success', 'Passed')} ${button('fail', 'Failed')} ${button('done', 'Just close')}
          </section>`,
      );
    });

    routes.get('/pages/portal', (c) => {
      // Only the names of the headers are shown, not their values, and an empty header counts as
      // not sent.
      const received = ['jwt', 'customer-id'].filter((name) => c.req.header(name));
      return page(
        c,
        'Business portal',
        html`<h1>Business portal</h1>
          <p>${received.length ? `Signed in: the app sent ${received.join(' and ')}.` : 'Not signed in.'}</p>`,
      );
    });

    // The portal on which owners run their company's account. The app hands the rider's session over to it.
    routes.get('/pages/business-account/company/settings', (c) =>
      page(
        c,
        'Business portal',
        html`<h1>Your company</h1>
          <section><p id="session">Not signed in.</p></section>
          <script>
            const show = (session) => {
              const names = Object.keys(session).filter((name) => session[name]);
              document.getElementById('session').textContent = 'Signed in: the app sent ' + names.join(', ') + '.';
            };
            addEventListener('message', ({ data }) => data.riderSession && show(data.riderSession));
            const looking = setInterval(() => {
              if (!window.riderSession) return;
              clearInterval(looking);
              show(window.riderSession);
            }, 500);
          </script>`,
      ),
    );
  },
};
