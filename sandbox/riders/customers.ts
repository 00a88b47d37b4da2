/*
 * Handles sign-up, the rider's own profile, mails with links, and the wish to close an account.
 * The sign-up routes check the form before they add a rider; the phone and e-mail code routes also
 * send a code, which the sign-in routes spend later. Links in mails carry a random key from a map
 * kept for each tenant, and the pages behind the links trade it back for the rider through
 * takeMailKey. Profile changes go through edit, which checks first and writes afterwards.
 */
import type { Customer } from '../../src/foundation/records';
import { DAY } from '../engine/clock';
import { checkFiles } from '../engine/files';
import { bodyOf, type Call, done, originOf, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import { currentRides } from '../rides/rides';
import type { Tenant } from '../tenants/tenant';
import { accountOf } from './auth';
import { send, sendCode } from './codes';
import { addRider, findByEmail, findByPhone, findRider, type Rider, settleRiders } from './riders';
import { checkSignature } from './signing';
import { latestTerms } from './terms';
import { issuePageToken } from './tokens';

interface SignUp {
  email?: string;
  password?: string;
  phoneNumber?: string;
  branchId?: number;
  consent?: Customer['consent'];
  newsletterOptions?: Record<string, boolean>;
  acceptPrivacyPolicy?: boolean;
  tncAccepted?: boolean;
}

/** The keys in the links of mails; each is good for one rider and one purpose. */
const mailKeys = kept((_tenant: Tenant) => new Map<string, { rider: Rider; purpose: 'verify' | 'reset' }>());

/**
 * Gives the rider behind a key and removes the key, so a second call with it gives null. A key
 * asked for with the other purpose also gives null, but stays in the map: a "verify" link can't
 * choose a password.
 */
export function takeMailKey(tenant: Tenant, key: string, purpose: 'verify' | 'reset'): Rider | null {
  const entry = mailKeys(tenant).get(key);
  if (entry?.purpose !== purpose) return null;
  mailKeys(tenant).delete(key);
  return entry.rider;
}

/**
 * Files a new key and builds the address of the page that takes it. Earlier keys of the same rider
 * stay good, so an older mail still works after a new one was sent. The order of the path's parts
 * must match the routes that read it.
 */
function mailLink(c: Call, rider: Rider, purpose: 'verify' | 'reset'): string {
  const key = crypto.randomUUID();
  mailKeys(c.var.tenant).set(key, { rider, purpose });
  return `${originOf(c)}/pages/${c.var.tenant.uuid}/${purpose}/${key}`;
}

function sendVerification(c: Call, rider: Rider) {
  send(c.var.tenant, {
    kind: 'mail',
    to: rider.customer.email ?? '',
    subject: 'Confirm your e-mail address',
    text: `Welcome to ${c.var.tenant.name}! Follow this link to confirm your address.`,
    link: mailLink(c, rider, 'verify'),
  });
}

/**
 * Either flag will do, since the sign-up forms may send one or the other. It relies on refuse not
 * returning, as do the other checks here that call it without a return.
 */
function checkPrivacy({ acceptPrivacyPolicy, tncAccepted }: SignUp) {
  if (!acceptPrivacyPolicy && !tncAccepted) {
    refuse(400, 'U107', 'Please accept the privacy guidelines.');
  }
}

const emailForm = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;
// Phone numbers have one written form only, or a rider could end up with two accounts for one number.
const phoneForm = /^\+\d{6,15}$/;

/** Fields that riders may change themselves. Checks and money stay with the operator. */
const ownFields = [
  'firstName',
  'lastName',
  'birthdate',
  'email',
  'phone',
  'country',
  'street',
  'houseNumber',
  'addressAddition',
  'postcode',
  'city',
  'helmetSize',
  'receiveNewsletter',
  // The next two arrive whole: an option that was switched off is simply missing.
  'newsletterOptions',
  'customProperties',
  'customExternalVerificationState',
];

/** How many photos the app asks for: of an address and a delivery rider's profile, and of the licence. */
function papersAskedFor({ settings }: Tenant) {
  const { manualVerification, manualDrivingLicenseVerification } = settings.navigation ?? {};
  // Two photos for the manual check and one for the licence make 3 when both are on. With only the
  // licence on it is 1. With neither, the sum is 0 and the fallback asks for 2.
  return (manualVerification ? 2 : 0) + (manualDrivingLicenseVerification ? 1 : 0) || 2;
}

/** Time until a closed account ends, as the mail about it says. */
const FAREWELL = 14 * DAY;

/**
 * Applies a rider's changes to the customer record. All refusals come before the first write, so a
 * request with a good name and a bad phone number changes nothing at all.
 */
function edit(c: Call, rider: Rider, changes: Record<string, unknown>) {
  const { customer } = rider;
  const { email, phone, fileIds, consent, appsflyerId } = changes as Record<string, never>;
  // A rider may send their own address or number again; only a match with somebody else counts as
  // taken.
  const other = (found?: Rider) => found && found !== rider;
  // A field that is missing is left alone, but an empty string is tested and fails the form, so an
  // address can be replaced but not cleared.
  if (email !== undefined && (!emailForm.test(email) || other(findByEmail(c.var.tenant, email)))) {
    refuse(409, 'U111', "This e-mail address can't be used. Please try another one.");
  }
  if (phone !== undefined && (!phoneForm.test(phone) || other(findByPhone(c.var.tenant, phone)))) {
    refuse(409, 'U112', "This phone number can't be used. Please try another one.");
  }
  if (fileIds) checkFiles(c, fileIds);
  // This has to be worked out before the loop below writes the new address, or the two would
  // always be equal and no confirmation mail would go out.
  const emailChanged = email !== undefined && email !== customer.email;
  // Testing for the name rather than the value lets a rider empty a field or switch an option to
  // false. Names outside the list are passed over without an error.
  for (const name of ownFields) if (name in changes) Object.assign(customer, { [name]: changes[name] });
  if (fileIds) {
    // New photos are added to the earlier ones, and the set drops an id that is sent twice: "a",
    // "b" and then "b", "c" leave three.
    customer.fileIds = [...new Set([...(customer.fileIds ?? []), ...(fileIds as string[])])];
    // The operator looks at the papers when all are there: from then on no more can be sent.
    const complete = customer.fileIds.length >= papersAskedFor(c.var.tenant);
    // With two photos asked for, the first leaves the state as it is and the second moves it to
    // PROCESSING. Other states stay, so a late photo doesn't undo a decision that was already
    // made.
    if (complete && ['UNVERIFIED', 'REJECTED'].includes(String(customer.manualVerificationState)))
      customer.manualVerificationState = 'PROCESSING';
  }
  // Consent is merged member by member: what the request doesn't mention keeps its earlier value.
  if (consent) customer.consent = { ...customer.consent, ...(consent as object) };
  if (appsflyerId) customer.appsFlyerId = appsflyerId;
  if (emailChanged) {
    customer.emailIsVerified = false;
    sendVerification(c, rider);
  }
}

export const customers: Subsystem = {
  settle: settleRiders,
  front(routes) {
    routes.post('/customers/create-or-sign-in-with-phone-number', async (c) => {
      const form = await bodyOf<SignUp>(c);
      const phone = form.phoneNumber ?? '';
      checkSignature(c, phone);
      checkPrivacy(form);
      if (!phoneForm.test(phone))
        refuse(400, 'U113', 'Please enter your phone number with its country code.');
      // The code goes out before the rider is added. If the last code is too recent, sendCode
      // refuses and the steps below don't run. A known number just gets a new code, which makes
      // this route serve for signing in as well.
      sendCode(c.var.tenant, 'sms', phone, 'AUTH203');
      if (!findByPhone(c.var.tenant, phone)) {
        addRider(c.var.tenant, { customer: { phone, consent: form.consent ?? null } });
      }
      return done(c);
    });

    routes.post('/customers/create-or-sign-in-with-email-code', async (c) => {
      const form = await bodyOf<SignUp>(c);
      const email = form.email ?? '';
      checkSignature(c, email);
      checkPrivacy(form);
      if (!emailForm.test(email)) refuse(400, 'U114', 'Please check your e-mail address.');
      // Small letters here match the lookup at sign-in, while the rider's record keeps the address
      // as it was typed.
      sendCode(c.var.tenant, 'mail', email.toLowerCase(), 'AUTH225');
      if (!findByEmail(c.var.tenant, email)) {
        // Null means that no terms were ever accepted, and onboarding then asks for them as a step
        // that can't be skipped. The same null results when the tenant has no terms yet.
        const acceptedTerms = form.tncAccepted ? (latestTerms(c.var.tenant)?.id ?? null) : null;
        addRider(c.var.tenant, { acceptedTerms, customer: { email, consent: form.consent ?? null } });
      }
      return done(c);
    });

    routes.post('/customers/social-sign-up', async (c) => {
      const form = await bodyOf<SignUp & { token?: string; socialLoginType?: string }>(c);
      checkPrivacy(form);
      const { account, email } = accountOf(form.token, form.socialLoginType);
      if (findRider(c.var.tenant, ({ accounts }) => accounts.includes(account))) {
        return refuse(409, 'U110', 'You already have an account. Please log in.');
      }
      const known = findByEmail(c.var.tenant, email);
      // A rider who is already known by this address keeps the one record, and the outside account
      // becomes a further way to sign in. Only a new rider gets the consent from the form.
      if (known) known.accounts.push(account);
      else {
        const customer = { email, emailIsVerified: true, consent: form.consent ?? null };
        addRider(c.var.tenant, { accounts: [account], customer });
      }
      return done(c);
    });

    // Unknown addresses get the same answer: nobody learns here who has an account.
    routes.post('/customers/reset/:email', (c) => {
      const email = c.req.param('email');
      checkSignature(c, email);
      const rider = findByEmail(c.var.tenant, email);
      if (rider) {
        send(c.var.tenant, {
          kind: 'mail',
          to: email,
          subject: 'Choose a new password',
          text: 'Somebody, hopefully you, asked for a new password. Follow this link to choose one.',
          link: mailLink(c, rider, 'reset'),
        });
      }
      return done(c);
    });

    routes.post('/customers/verify-email/resend/:email', (c) => {
      const email = c.req.param('email');
      checkSignature(c, email);
      const rider = findByEmail(c.var.tenant, email);
      // An address that is unknown or already confirmed gets no mail, yet the answer is the same
      // as for one that does.
      if (rider && !rider.customer.emailIsVerified) sendVerification(c, rider);
      return done(c);
    });

    routes.get('/customers/signed', (c) => {
      // Each member becomes a request header of a web page, so there are no blanks and no nested values.
      const rider = riderOf(c);
      return reply(c, { jwt: issuePageToken(c.var.tenant, rider), 'customer-id': String(rider.id) });
    });

    routes.post('/customers/request-deletion', (c) => {
      const rider = riderOf(c);
      if (currentRides(rider).length) refuse(409, 'U120', 'Please end your ride first.');
      // The first request sets the date. Asking again on day 3 sends another mail, but the account
      // still closes 14 days after the first request, not 17.
      rider.closesAt ??= rider.tenant.clock.now() + FAREWELL;
      send(c.var.tenant, {
        kind: 'mail',
        to: rider.customer.email || rider.customer.phone || '',
        subject: 'Your account will be deleted',
        text: 'We have received your wish and will delete your account within 14 days.',
      });
      return done(c);
    });

    routes.post('/customers', async (c) => {
      const form = await bodyOf<SignUp>(c);
      const { email = '', password = '', newsletterOptions = {}, consent = null } = form;
      checkSignature(c, email);
      checkPrivacy(form);
      if (!emailForm.test(email)) refuse(400, 'U114', 'Please check your e-mail address.');
      if (password.length < 8) refuse(400, 'U115', 'Please choose a longer password.');
      if (findByEmail(c.var.tenant, email)) {
        return refuse(409, 'U110', 'You already have an account. Please log in.');
      }
      const rider = addRider(c.var.tenant, { password, customer: { email, newsletterOptions, consent } });
      sendVerification(c, rider);
      return reply(c, { id: rider.id });
    });

    routes.get('/customers', (c) => {
      const rider = riderOf(c);
      return reply(c, rider.customer);
    });

    routes.patch('/customers', async (c) => {
      const rider = riderOf(c);
      edit(c, rider, await bodyOf(c));
      return reply(c, rider.customer);
    });

    routes.post('/userevents', (c) => {
      const type = c.req.query('type') ?? '';
      riderOf(c).events.push({ type, at: c.var.tenant.clock.now() });
      return done(c);
    });

    routes.post('/onesignal/session', async (c) => {
      const { devices } = riderOf(c);
      const { deviceId } = await bodyOf<{ deviceId?: string }>(c);
      if (!deviceId) return refuse(400, 'U121', 'Something went wrong.', 'No device given');
      // The app may report the same device at each start; it is kept once.
      if (!devices.includes(deviceId)) devices.push(deviceId);
      return done(c);
    });
  },
};
