/*
 * Serves the pages that open outside the app: fixed texts such as terms and help, and the two
 * pages that mails link to. Those take the key from the address and hand it to takeMailKey, which
 * gives the rider once and then forgets the key. Confirming an address needs a single request,
 * while a new password needs two: one to show the form and one to save.
 */
import { html } from 'hono/html';
import { type Subsystem, tenantOf } from '../engine/http';
import { page } from '../engine/page';
import { takeMailKey } from './customers';

/** Pages behind the links of the operator's mails, and the documents that the app opens outside itself. */
export const reading: Subsystem = {
  outside(routes) {
    // The text is the same for each version; only the number shown follows the address.
    routes.get('/pages/terms/:id', (c) =>
      page(
        c,
        'Terms and conditions',
        html`<h1>Terms and conditions</h1>
          <p class="soft">Version ${c.req.param('id')}</p>
          <section>
            <h2>1. Riding</h2>
            <p>You ride alone, sober and with a licence where one is needed. You wear a helmet.</p>
            <h2>2. Parking</h2>
            <p>You leave the vehicle inside the marked area, and the pavement free.</p>
            <h2>3. Paying</h2>
            <p>You see the price before you ride. We charge it when the ride has ended.</p>
          </section>`,
      ),
    );
    routes.get('/pages/privacy', (c) =>
      page(
        c,
        'Privacy guidelines',
        html`<h1>Privacy guidelines</h1><section><p>We keep what we need to lend you a vehicle, and nothing else.</p></section>`,
      ),
    );
    routes.get('/pages/faq', (c) =>
      page(
        c,
        'Questions and answers',
        html`<h1>Questions and answers</h1>
          <section><h2>Where can I end my ride?</h2><p>Anywhere in the marked area, except in the red parts.</p></section>
          <section><h2>What if the battery is empty?</h2><p>Park it, end the ride, and take the next one.</p></section>`,
      ),
    );
    // The help address is built from the domain of the tenant in the path, so each operator shows
    // its own.
    routes.get('/pages/:tenant/contact', (c) =>
      page(
        c,
        'Contact',
        html`<h1>How can we help?</h1>
          <section><p>Write to <a href="mailto:help@${tenantOf(c).domain}">help@${tenantOf(c).domain}</a>, day and night.</p></section>`,
      ),
    );
    routes.get('/pages/store', (c) =>
      page(c, 'Update', html`<h1>The app's store page</h1><p>On a phone, the new version would be here.</p>`),
    );
    routes.get('/pages/referral', (c) =>
      page(c, 'Ride with friends', html`<h1>Ride with friends</h1><p>Your friend's first ride is on us.</p>`),
    );

    routes.get('/pages/:tenant/verify/:key', (c) => {
      // Taking the key also removes it, so opening the link a second time leads to the "used"
      // page, although the address stays confirmed.
      const rider = takeMailKey(tenantOf(c), c.req.param('key'), 'verify');
      if (!rider)
        return page(c, 'Link used', html`<h1>This link has been used</h1><p>You can log in to the app.</p>`);
      rider.customer.emailIsVerified = true;
      return page(
        c,
        'Confirmed',
        html`<h1>Thank you!</h1><p>Your address is confirmed. You can log in to the app.</p>`,
      );
    });

    // Showing the form leaves the key alone, so the page can be opened or reloaded before the
    // password is saved. The form names no target and therefore posts to this same address, key
    // included.
    routes.get('/pages/:tenant/reset/:key', (c) =>
      page(
        c,
        'New password',
        html`<h1>Choose a new password</h1>
          <form method="post">
            <label>New password
              <input name="password" type="password" autocomplete="new-password" minlength="8" required /></label>
            <button>Save</button>
          </form>`,
      ),
    );
    routes.post('/pages/:tenant/reset/:key', async (c) => {
      const { password } = await c.req.parseBody();
      const rider = takeMailKey(tenantOf(c), c.req.param('key'), 'reset');
      // A field can be missing or arrive as a file, hence the test for text. The form's own
      // minimum length holds only in the browser, so 8 characters are asked for here again, as at
      // sign-up.
      if (!rider || typeof password !== 'string' || password.length < 8) {
        return page(
          c,
          'Not saved',
          html`<h1>This link has been used</h1><p>Please ask for a new one in the app.</p>`,
        );
      }
      // Sign-in by e-mail compares with this field, so the old password stops working at once. A
      // rider who signed up with a code gets a first password in this way.
      rider.password = password;
      return page(c, 'Saved', html`<h1>Saved</h1><p>You can log in with your new password.</p>`);
    });
  },
};
