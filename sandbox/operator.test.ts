/*
 * Plays an app that talks to the sandbox operator, from finding its address and signing in to
 * rides, bookings, purchases and closing the account. A test sets up an operator with start or
 * signedIn, makes requests through the helpers it gets back, and compares the status, the
 * errorCode or the state in the answer. Tests move the clock instead of waiting, which is how
 * holds, tokens and periods run out. With control, a test reaches behind the requests to set
 * rules, cause faults, or read messages that were sent and requests that were received.
 */
import { DateTime } from 'luxon';
import type { CustomTutorial, GeoMultiPolygon } from '../src/foundation/records';
import { center, ground } from './town/ground';
import { auth, core, fernwick, host, signedIn, start } from './trial';

const phone = '+436641234567';
const codePath = '/customers/create-or-sign-in-with-phone-number';
const phoneForm = { phoneNumber: phone, acceptPrivacyPolicy: true };

describe('reaching the operator', () => {
  it('gives addresses that work from where the caller is', async () => {
    const { call } = start();
    const entry = (
      await call('GET', `http://192.168.0.7:4400/directory/v1/tenants/user-api/tenants?uuid=${fernwick}`)
    ).data;
    // The answer must carry the host that the caller used; a fixed local one would be of no use to
    // a caller on another device.
    expect(entry.coreUrl).toBe(`http://192.168.0.7:4400/core/${fernwick}`);
    // Follows the addresses as well, since a well-formed one could still lead nowhere.
    expect((await call('GET', entry.authUrl)).status).toBe(200);
    expect((await call('GET', entry.coreUrl)).status).toBe(200);
    expect((await call('GET', `${entry.coreUrl}/front/branches`)).data.length).toBeGreaterThan(2);
  });

  it('answers unknown routes with the usual error body, readable by a browser', async () => {
    const { call } = start();
    const { status, data, headers } = await call('GET', `${core}/nowhere`);
    expect(status).toBe(404);
    // toEqual allows no other fields, so the error body is exactly these four.
    expect(data).toEqual({
      errorCode: 'X404',
      errorMessage: expect.any(String),
      userMessage: expect.any(String),
      traceId: expect.any(String),
    });
    // Without this header a browser keeps the answer from a page of another origin, and the app
    // could not read the errorCode.
    expect(headers.get('access-control-allow-origin')).toBe('*');
  });
});

describe('speaking', () => {
  it.each(['de-AT', 'ar-EG'])('explains and refuses in %s', async (language) => {
    const { app } = start();
    const say = async (path: string, locale: string) => {
      const answer = await app.request(core + path, { headers: { 'accept-language': locale } });
      return answer.json();
    };
    const introductions = async (locale: string) =>
      (await say('/tutorials', locale)).flatMap(({ slides }: CustomTutorial) =>
        slides?.flatMap(({ title, description }) => [title, description]),
      );
    const english = await introductions('en-GB');
    const own = await introductions(language);
    // Keeps the texts that are the same in both languages. A single title or description left in
    // English would show up here.
    expect(own.filter((text: string) => english.includes(text))).toEqual([]);
    // Nobody is signed in, so this is refused, and the reason must be translated too.
    expect((await say('/customers', language)).userMessage).not.toBe('Please sign in.');
  });
});

describe('tokens', () => {
  it('expire by the clock, and refresh once only', async () => {
    const { call, signIn, clock, control } = start();
    control.setRules({ accessTokenSeconds: 5 });
    const { accessToken, refreshToken } = await signIn();
    expect((await call('GET', `${core}/customers`, undefined, accessToken)).data.email).toBe(
      'demo@fernwick.example',
    );
    // 6 s are past the 5 s that the access token lives.
    clock.advance(6000);
    expect((await call('GET', `${core}/customers`, undefined, accessToken)).status).toBe(401);

    // Sends the first refresh token each time, never the new one from an answer, so the later
    // calls all test the same spent token.
    const refresh = () => call('POST', `${auth}/refresh-token`, { refreshToken });
    const first = await refresh();
    expect((await call('GET', `${core}/customers`, undefined, first.data.accessToken)).status).toBe(200);
    expect((await refresh()).status).toBe(401);
    // Some operators take a spent refresh token once more, since its answer may have got lost.
    control.setRules({ refreshGraceSeconds: 30 });
    expect((await refresh()).status).toBe(200);
    // The token was first used at 0 s. With a grace of 30 s it is taken again at 0 s and refused
    // at exactly 30 s, so the limit itself is outside.
    clock.advance(30_000);
    expect((await refresh()).status).toBe(401);
  });

  it('of one kind or operator are no good for another', async () => {
    const { call, signIn, control } = start();
    const { refreshToken, accessToken } = await signIn();
    const larkfield = control.tenant('Larkfield').uuid;
    expect((await call('GET', `${core}/customers`, undefined, refreshToken)).status).toBe(401);
    // The access token is valid at its own operator; only the address names the other one.
    expect(
      (await call('GET', `${host}/core/${larkfield}/front/customers`, undefined, accessToken)).status,
    ).toBe(401);
  });
});

describe('signed calls', () => {
  // The form holds the same phone number in each row. The value is what gets signed, so the second
  // row gives a signature that does not match the form. The age is in seconds, and -3600 makes the
  // call an hour old.
  it.each([
    ['right and fresh', phone, 0, 200],
    ['made over another value', '+431', 0, 403],
    ['too old', phone, -3600, 403],
  ])('%s', async (_name, value, age, status) => {
    const { signed, clock } = start();
    const timestamp = Math.floor(clock.now() / 1000) + age;
    expect((await signed(codePath, value, phoneForm, timestamp)).status).toBe(status);
  });
});

it('tells in its request log why it refused', async () => {
  const { call, signed, signIn, clock, control } = start();
  const { accessToken, refreshToken } = await signIn();
  await signed(codePath, '+431', phoneForm);
  // This one succeeds and leaves no refusal; it spends the token, so that the same call after it
  // is refused.
  await call('POST', `${auth}/refresh-token`, { refreshToken });
  await call('POST', `${auth}/refresh-token`, { refreshToken });
  // Longer than an access token lives by default, so the next call fails for its age.
  clock.advance(16 * 60_000);
  await call('GET', `${core}/customers`, undefined, accessToken);
  // Drops the calls without a refusal, such as the sign-in; what stays is in the order of the
  // calls.
  const refused = control.received().filter(({ refusal }) => refusal);
  expect(refused.map(({ path, status, refusal }) => `${path} ${status} ${refusal}`)).toEqual([
    `${codePath} 403 SIG001: Wrong signature`,
    '/refresh-token 401 AUTH302: Refresh token already used',
    '/customers 401 JWT002: Access token invalid or expired',
  ]);
});

describe('sign-in codes', () => {
  it('are sent once a minute, and open the door once', async () => {
    const { signed, call, control } = start();
    await signed(codePath, phone, phoneForm);
    // The clock has not moved, so the minute is not over. The code from the first call is still
    // the one that works below.
    expect((await signed(codePath, phone, phoneForm)).data.errorCode).toBe('AUTH203');
    const code = control.lastMessage(phone)!.code!;
    const enter = (digits: string) =>
      call('POST', `${auth}/sign-in-phone-number`, { phoneNumber: phone, code: digits });
    // The wrong code must differ from the real one, which could itself be 0000. The failed try
    // does not spend the real code, which is accepted right after it.
    expect((await enter(code === '0000' ? '0001' : '0000')).status).toBe(401);
    expect((await enter(code)).data.accessToken).toBeTruthy();
    expect((await enter(code)).status).toBe(401);
  });

  it('asks for a confirmed address before the first sign-in by password', async () => {
    const { signed, call, control, app } = start();
    const form = { email: 'new@rider.example', password: 'long enough', acceptPrivacyPolicy: true };
    await signed('/customers', form.email, form);
    expect((await call('POST', `${auth}/sign-in-email`, form)).data.errorCode).toBe('AUTH108');
    // Opening the link confirms the address. The form is sent again unchanged, so that this is the
    // only difference between refusal and success.
    await app.request(control.lastMessage(form.email)!.link!);
    expect((await call('POST', `${auth}/sign-in-email`, form)).status).toBe(200);
  });
});

it('asks for the terms first and alone, then for what is missing', async () => {
  const { signed, call, control } = start();
  await signed(codePath, phone, phoneForm);
  const code = control.lastMessage(phone)!.code;
  const { accessToken } = (await call('POST', `${auth}/sign-in-phone-number`, { phoneNumber: phone, code }))
    .data;
  const next = async () =>
    (await call('GET', `${core}/onboarding/next-step`, undefined, accessToken)).data.map(
      ({ type }: { type: string }) => type,
    );
  // The name is missing as well, but it is asked for only after the terms are accepted.
  expect(await next()).toEqual(['terms_and_conditions']);
  // The terms are accepted by the id and the branch in this answer, not by the branch that was
  // asked for.
  const { branchId, termsAndConditions } = (await call('GET', `${core}/termsandconditions?branchId=2`)).data;
  await call(
    'POST',
    `${core}/termsandconditions?branchId=${branchId}&id=${termsAndConditions.id}`,
    {},
    accessToken,
  );
  expect(await next()).toEqual(['profile_name']);
  await call('PATCH', `${core}/customers`, { firstName: 'Ada', lastName: 'Reed' }, accessToken);
  expect(await next()).toEqual([]);
});

describe('faults', () => {
  it('hit the next call of their path only, before the work or after it', async () => {
    const { call, control, signIn } = start();
    const { accessToken } = await signIn();
    const patch = (firstName: string) => call('PATCH', `${core}/customers`, { firstName }, accessToken);
    // Without lost, the fault answers in place of the work: the name is still Demo afterwards.
    control.fail({ method: 'PATCH', path: '/customers', status: 503, errorCode: 'RATE_LIMITED' });
    expect(await patch('Ada')).toMatchObject({ status: 503, data: { errorCode: 'RATE_LIMITED' } });
    expect(control.rider('demo@fernwick.example')!.customer.firstName).toBe('Demo');

    // The work is done and then the answer is lost. The caller sees a broken connection although
    // the name is already Ada, so the error alone does not tell whether the change was made.
    control.fail({ path: '/customers', lost: 'after' });
    await expect(patch('Ada')).rejects.toThrow('connection');
    expect(control.rider('demo@fernwick.example')!.customer.firstName).toBe('Ada');
    // Both faults are spent by now; one that stayed would hit this call as well.
    expect((await patch('Eve')).status).toBe(200);
  });
});

it('does once what comes twice with one key, also while the first is under way', async () => {
  const { app, signIn } = start();
  const { accessToken } = await signIn();
  const redeem = async (key: string) => {
    const headers = { authorization: `Bearer ${accessToken}`, 'idempotency-key': key };
    const answer = await app.request(`${core}/vouchers/redeem?branch=1&code=WELCOME`, {
      method: 'POST',
      headers,
    });
    // Status and body in one string, so that a repeated answer has to match in both.
    return `${answer.status} ${await answer.text()}`;
  };
  // Neither waits for the other, so the second can arrive while the first is still at work. If the
  // work were done twice, the second would get a 409, as the code is used by then.
  const [first, again] = await Promise.all([redeem('one'), redeem('one')]);
  expect(first).toMatch(/^200/);
  expect([again, await redeem('one')]).toEqual([first, first]);
  // A new key makes it a new request, and now the used code is refused.
  expect(await redeem('another')).toMatch(/^4/);
});

describe('a ride', () => {
  // GeoJSON puts the longitude first, the header wants the latitude first: 16.4 and 48.2 become
  // 48.2;16.4.
  const positionOf = ([longitude, latitude]: readonly number[]) => `${latitude};${longitude}`;

  it('holds a vehicle for a while, and gives it back when the time has run out', async () => {
    const { call, signIn, clock, control } = start();
    const { accessToken } = await signIn();
    const free = async () => (await call('GET', `${core}/vehicles`)).data.map(({ id }: { id: number }) => id);
    const [vehicleId] = await free();
    control.setRules({ holdSeconds: 5 });
    // Fields in more are spread last, so a call can also replace startRentalState, as the last one
    // does.
    const reserve = (more = {}) =>
      call('POST', `${core}/rentals`, { startRentalState: 'RESERVATION', vehicleId, ...more }, accessToken);
    expect((await reserve()).data.state).toBe('RESERVATION');
    expect(await free()).not.toContain(vehicleId);
    // One millisecond past the 5 s of the hold, which ends by the clock alone: the rider has not
    // given the vehicle back.
    clock.advance(5001);
    expect(
      (await call('GET', `${core}/rentals?state=ACTIVE&state=RESERVATION`, undefined, accessToken)).data,
    ).toEqual([]);
    expect(await free()).toContain(vehicleId);
    // The free time for this vehicle is used up: the rider has to buy more of it, or ride.
    expect((await reserve()).data.errorCode).toBe('R240');
    const { data: extended } = await reserve({ paidReservationMinutes: 15 });
    expect(extended.state).toBe('RESERVATION');
    // Gives the vehicle back early, so that the ride starts without a hold and shows that the
    // used-up free time does not stand in its way.
    await call('DELETE', `${core}/rentals/${extended.id}`, undefined, accessToken);
    expect((await reserve({ startRentalState: 'ACTIVE' })).data.state).toBe('ACTIVE');
  });

  // Averages the corners of the outer ring of the last polygon, to get a point on its ground.
  // GeoJSON repeats the first corner at the end, so that one weighs double: a square from 0 to 2
  // gives 4 / 5 = 0.8 on both axes instead of 1. The point is sure to lie inside only if the
  // polygon is convex, so the forbidden area used below should keep such a shape.
  const cornerMean = ({ coordinates }: GeoMultiPolygon) => {
    const corners = coordinates.at(-1)![0];
    return [0, 1].map((axis) => corners.reduce((sum, corner) => sum + corner[axis], 0) / corners.length);
  };

  // fulfilled says whether the ride may end at the place, and surcharge what that costs extra. The
  // last place is 0.2 degrees of latitude, or about 22 km, south of the centre: ending there is
  // allowed, for 15.
  it.each([
    ['inside the area', center, true, 0],
    ['on forbidden ground', cornerMean(ground.areas.prohibited), false, 0],
    ['out at sea', [center[0], center[1] - 0.2], true, 15],
  ])('that ends %s', async (_name, place, fulfilled, surcharge) => {
    const { signIn, call, app } = start();
    const { accessToken } = await signIn();
    const [vehicle] = (await call('GET', `${core}/vehicles?categoryId=1`)).data;
    const send = async (path: string, body: unknown, position: string) => {
      const headers = { authorization: `Bearer ${accessToken}`, 'device-position': position };
      return (
        await app.request(`${core}${path}`, { method: 'POST', headers, body: JSON.stringify(body) })
      ).json();
    };
    const request = { startRentalState: 'ACTIVE', vehicleId: vehicle.id };
    // Starts at the vehicle itself, so that only the place of the end differs between the rows.
    const { id } = await send('/rentals', request, positionOf(vehicle.position.coordinates));
    const position = positionOf(place);
    const check = await send(`/rentals/${id}/check/end`, {}, position);
    expect(check.requirements.fulfilled).toBe(fulfilled);
    expect(check.surcharges[0]?.value ?? 0).toBe(surcharge);
    // Uses the same position as the check, since both must come to the same decision.
    const ended = await send(`/rentals/${id}/operation`, { operationType: 'END' }, position);
    // A refused end has an error body without a state, so the errorCode is compared instead.
    expect(ended.state ?? ended.errorCode).toBe(fulfilled ? 'ENDED' : 'R248');
  });
});

it('takes a booked vehicle out of what others are offered, until the booking is cancelled', async () => {
  const { call, signIn, clock } = start();
  const { accessToken } = await signIn();
  // The station in London has a clock of its own, an hour behind the town's.
  clock.set(Date.parse('2026-06-01T06:00:00Z'));
  // These times have no zone and are read in the station's own: 10:00 in London in summer is 09:00
  // UTC. Read in the town's zone they would be 08:00 UTC, and the first search would not match.
  const startTime = '2026-06-10T10:00:00';
  const endTime = '2026-06-10T12:00:00';
  const search = async (dateFilterType: string, more = {}) => {
    const body = { stationId: 16, timeSlots: [{ startTime, endTime }], dateFilterType, ...more };
    const [{ availableCategories }] = (await call('POST', `${core}/bookings/available-stations`, body)).data;
    return availableCategories.find(({ id }: { id: number }) => id === 5).availableTimeSlots;
  };
  const book = () =>
    call('POST', `${core}/bookings`, { branchId: 16, vehicleCategoryId: 5, startTime, endTime }, accessToken);
  expect(await search('SPECIFIC')).toEqual([
    { startTime: '2026-06-10T09:00:00.000Z', endTime: '2026-06-10T11:00:00.000Z' },
  ]);
  // The station lends two vehicles of this category.
  const { data: booking } = await book();
  expect(booking.state).toBe('BOOKED');
  expect((await book()).status).toBe(200);
  expect((await book()).data.errorCode).toBe('B409');
  expect(await search('FLEXIBLE')).toEqual([]);
  // Both vehicles are booked. Leaving one booking out leaves one vehicle free, so the slot is
  // offered again.
  expect(await search('SPECIFIC', { excludeBookingId: booking.id })).toHaveLength(1);
  await call('DELETE', `${core}/bookings/${booking.id}`, undefined, accessToken);
  expect(await search('FLEXIBLE')).toHaveLength(1);
});

it('refuses a ride until the terms are accepted, and again when they have changed', async () => {
  const { call, signIn, control, clock } = start();
  const { accessToken } = await signIn('terms@fernwick.example');
  const [vehicle] = (await call('GET', `${core}/vehicles?categoryId=1`)).data;
  const reserve = async () => {
    const request = { startRentalState: 'RESERVATION', vehicleId: vehicle.id };
    return (await call('POST', `${core}/rentals`, request, accessToken)).data;
  };
  const accept = async () => {
    const { branchId, termsAndConditions } = (await call('GET', `${core}/termsandconditions?branchId=2`))
      .data;
    await call(
      'POST',
      `${core}/termsandconditions?branchId=${branchId}&id=${termsAndConditions.id}`,
      {},
      accessToken,
    );
  };
  // U601 is the answer when no terms were accepted yet, U602 below when the accepted ones have
  // been replaced.
  expect((await reserve()).errorCode).toBe('U601');
  await accept();
  // The new terms start a second from now. Until then the accepted ones still count, so the next
  // reservation goes through.
  control.publishTerms(clock.now() + 1000);
  const { id, state } = await reserve();
  expect(state).toBe('RESERVATION');
  // Ends the reservation, so that the later calls meet only the question of the terms.
  await call('DELETE', `${core}/rentals/${id}`, undefined, accessToken);
  clock.advance(1001);
  expect((await reserve()).errorCode).toBe('U602');
  await accept();
  expect((await reserve()).state).toBe('RESERVATION');
});

it('hands over a booked vehicle when its time has come, and not before', async () => {
  const { call, signIn, clock } = start();
  const { accessToken } = await signIn();
  const upcoming = (await call('GET', `${core}/bookings/?view=UPCOMING`, undefined, accessToken)).data;
  const booking = upcoming.find(({ state }: { state: string }) => state === 'APPROVED');
  const pickUp = () => call('POST', `${core}/bookings/${booking.id}`, {}, accessToken);
  expect((await pickUp()).data.errorCode).toBe('B411');
  // A minute before the start is already near enough to pick the vehicle up.
  clock.set(Date.parse(booking.startTime) - 60_000);
  // The jump may be longer than the first access token lives, so the rider signs in again.
  const later = await signIn();
  const picked = (await call('POST', `${core}/bookings/${booking.id}`, {}, later.accessToken)).data;
  expect(picked).toMatchObject({
    state: 'DELIVERED',
    rental: { state: 'ACTIVE', type: 'STATION', bookingId: booking.id },
  });
  // The hand-over starts one rental, and the list of running rentals must show that same one and
  // no other.
  const running = (await call('GET', `${core}/rentals?state=ACTIVE`, undefined, later.accessToken)).data;
  expect(running.map(({ id }: { id: number }) => id)).toEqual([picked.rental.id]);
});

// Each row adds or replaces fields in a request, and names the code of the refusal that this must
// cause.
it.each([
  ['/bookings', { branchId: 12, vehicleCategoryId: 5, endBranchId: 4711 }, 'X404'],
  ['/bookings', { branchId: 12, vehicleCategoryId: 5, startTime: '2020-01-01T10:00:00Z' }, 'B401'],
  ['/bookings', { branchId: 12, vehicleCategoryId: 2, additions: ['CHILD_SEAT'] }, 'R204'],
  ['/rentals', { userGroupCode: 'WHEEL1' }, 'G403'],
  ['/rentals', { type: 'BUSINESS' }, 'G400.1'],
  ['/rentals', { type: 'PERSONAL', userGroupCode: 'WHEEL1' }, 'G400.1'],
  ['/rentals', { priceSettingId: 4711 }, 'R202'],
  ['/rentals', { startRentalState: 'DRIVING' }, 'R200'],
  ['/rentals', { additions: ['FLEET_SERVICE'] }, 'R204'],
  ['/payment/cc', { token: '4242 4242 4242 4242' }, 'PM400'],
  ['/payment/cc', {}, 'PM400'],
  ['/vehicles/10001/damages', { files: [{ id: 'never sent' }] }, 'F404'],
])('refuses %s with %j, and nothing of it stays', async (path, form, errorCode) => {
  const { call, signIn, clock } = start();
  const { accessToken } = await signIn();
  const ask = (query: string) => call('GET', `${core}${query}`, undefined, accessToken);
  const [vehicle] = (await ask('/vehicles?categoryId=1')).data;
  const soon = (hours: number) => new Date(clock.now() + hours * 3_600_000).toISOString();
  // Reads what a refused request could have left behind: bookings, rentals, damages and means of
  // payment.
  const state = async () => [
    await ask('/bookings/?view=UPCOMING'),
    await ask('/rentals'),
    await ask('/vehicles/10001/damages'),
    await ask('/payment'),
  ];
  const before = await state();
  // Has the fields of both bookings and rentals, so that the refusal comes from what the row
  // changes. The start is 30 hours ahead, which keeps it in the future unless a row sets its own.
  const usual = {
    vehicleId: vehicle.id,
    startRentalState: 'RESERVATION',
    startTime: soon(30),
    endTime: soon(32),
  };
  expect((await call('POST', `${core}${path}`, { ...usual, ...form }, accessToken)).data.errorCode).toBe(
    errorCode,
  );
  // A request that stored something before it was refused would make the two differ.
  expect((await state()).map(({ data }) => data)).toEqual(before.map(({ data }) => data));
});

it('pays a ride from the credit first, and closes an account a fortnight after the rider asked', async () => {
  const { call, signIn, clock, control } = start();
  // The test jumps 14 days ahead, and a token that ran out on the way would hide the answer about
  // the account.
  control.setRules({ accessTokenSeconds: 30 * 86_400 });
  const { accessToken } = await signIn();
  const ask = async (method: string, path: string, body?: unknown) =>
    (await call(method, `${core}${path}`, body, accessToken)).data;
  const [vehicle] = await ask('GET', '/vehicles?categoryId=1');
  const { id } = await ask('POST', '/rentals', { startRentalState: 'ACTIVE', vehicleId: vehicle.id });
  // The ride is still running, and an account cannot be closed during one.
  expect((await ask('POST', '/customers/request-deletion')).errorCode).toBe('U120');
  clock.advance(4 * 60_000);
  const { price } = await ask('POST', `/rentals/${id}/operation`, { operationType: 'END' });
  const [balance] = await ask('GET', '/balances');
  // The rider starts with 12.5 of credit. The comparison leaves room for rounding, as decimal
  // fractions are not exact in binary.
  expect(balance.value).toBeCloseTo(12.5 - price.priceGross);
  const [latest] = await ask('GET', `/balances/${balance.id}/history`);
  expect(latest).toMatchObject({ type: 'RENTAL', value: -price.priceGross, rentalId: id });

  await ask('POST', '/customers/request-deletion');
  // 13 days are not enough; the day added below makes exactly 14, and the account is closed.
  clock.advance(13 * 86_400_000);
  expect((await ask('GET', '/customers')).id).toBeTruthy();
  clock.advance(86_400_000);
  expect((await ask('GET', '/customers')).errorCode).toBe('U106.1');
});

it('lets only the terms of the right area be accepted', async () => {
  // ask gives the body of an answer straight away, so refusals are told by their errorCode and not
  // by a status.
  const { ask } = await signedIn('terms@fernwick.example');
  const idIn = async (branchId: number) =>
    (await ask('GET', `/termsandconditions?branchId=${branchId}`)).termsAndConditions?.id;
  // A branch without terms gives undefined here instead of an exception, because of the optional
  // access above.
  expect(await idIn(999)).toBeUndefined();
  const village = await idIn(3);
  // The id exists but belongs to another branch; the same id is accepted right after with its own.
  expect((await ask('POST', `/termsandconditions?branchId=2&id=${village}`)).errorCode).toBe('X404');
  expect((await ask('POST', `/termsandconditions?branchId=3&id=${village}`)).acceptedAt).toBeTruthy();
});

it('lets a rider whose licence was approved meanwhile take a car, whatever was read before', async () => {
  const { ask, call, clock } = await signedIn('licence@fernwick.example');
  const [car] = await ask('GET', '/vehicles?categoryId=5');
  const take = () => ask('POST', '/rentals', { startRentalState: 'RESERVATION', vehicleId: car.id });
  const { data } = await ask('POST', '/verification/init', { supportedTypes: ['ONFIDO_SDK'] });
  // The sdkToken is itself an address here, and a POST to it moves the check on. Approval needs
  // some time on the clock, so the first try to take the car comes too early.
  await call('POST', data.sdkToken);
  expect((await take()).errorCode).toBe('R220');
  // Nothing asks for the state of the check in between, so the approval must count without having
  // been read.
  clock.advance(60_000);
  expect((await take()).state).toBe('RESERVATION');
});

it('takes a van back only with its pictures, and says who is to park it', async () => {
  const { ask, app, accessToken } = await signedIn('demo@fernwick.example');
  const [van] = await ask('GET', '/vehicles?categoryId=6');
  const { id } = await ask('POST', '/rentals', { startRentalState: 'ACTIVE', vehicleId: van.id });
  const operate = (operationType: string, more = {}) =>
    ask('POST', `/rentals/${id}/operation`, { operationType, ...more });
  expect((await operate('PARK')).errorCode).toBe('R254');
  // Parking this van needs the channel to be named; without it the call above is refused.
  expect((await operate('PARK', { communicationChannel: 'API' })).phaseState).toBe('PARKING');
  expect((await operate('END')).errorCode).toBe('R251');
  const form = new FormData();
  form.set('multipart', new File(['corner'], 'corner.jpg', { type: 'image/jpeg' }));
  const headers = { authorization: `Bearer ${accessToken}` };
  // The body is a form, so no content type is set: the request adds it itself, with the boundary
  // that separates the parts.
  const file = await (
    await app.request(`${core}/files/?public=false`, { method: 'POST', body: form, headers })
  ).json();
  // One uploaded file, named four times, is enough to meet the demand for pictures.
  await ask('POST', `/rentals/${id}/files`, [file.id, file.id, file.id, file.id]);
  expect((await operate('END')).state).toMatch(/^ENDED/);
});

it('shows each free window of a day, also where several vehicles make one together', async () => {
  const { call, clock } = start();
  // The days are counted in the zone of the town. Around midnight the date in UTC can be another
  // one, and each expected date would be off by one.
  const today = DateTime.fromMillis(clock.now(), { zone: 'Europe/Vienna' });
  const day = (days: number) => today.plus({ days }).toISODate();
  const query = `branchId=14&startDate=${day(2)}T00:00:00`;
  const { data } = await call('GET', `${core}/bookings/availability?${query}`);
  // The first day has a gap from 10:00 to 14:00 in which no vehicle is free. A window that runs to
  // the end of the day is written as 23:59, and a day without one is still listed, with no slots.
  expect(data.slice(0, 3)).toEqual([
    {
      date: day(2),
      availableState: 'PARTIALLY_AVAILABLE',
      availableSlots: [
        { startTime: '00:00', endTime: '10:00' },
        { startTime: '14:00', endTime: '23:59' },
      ],
    },
    {
      date: day(3),
      availableState: 'PARTIALLY_AVAILABLE',
      availableSlots: [{ startTime: '00:00', endTime: '17:00' }],
    },
    { date: day(4), availableState: 'UNAVAILABLE', availableSlots: [] },
  ]);
});

it('sells to a new rider who pays by phone, and to nobody who pays with nothing', async () => {
  const { ask } = await signedIn('unpaid@fernwick.example');
  // Asks for the same package both times, so that only the means of payment makes the difference.
  const buy = (more = {}) => ask('POST', '/packages/buy', { packageCode: 'SIGNUP', ...more });
  expect((await buy()).errorCode).toBe('U143');
  expect((await buy({ paymentType: 'APPLEPAY', token: 'tok_phone' })).code).toBe('SIGNUP');
});

it('lends one moped at a time, and wants to know where it was parked', async () => {
  const { ask, control } = await signedIn();
  // With this setting an end without a report is refused, and the ride goes on until one is sent
  // along.
  control.setSetting('rental', { parkingReport: true });
  const [first, second] = await ask('GET', '/vehicles?categoryId=2');
  const take = ({ id }: { id: number }) =>
    ask('POST', '/rentals', { startRentalState: 'ACTIVE', vehicleId: id });
  const { id } = await take(first);
  // The first moped is still on its ride, which is why the second is refused.
  expect((await take(second)).errorCode).toBe('R203');
  const end = (more = {}) => ask('POST', `/rentals/${id}/operation`, { operationType: 'END', ...more });
  expect((await end()).errorCode).toBe('R253');
  expect((await end({ parkingReport: { note: 'Behind the kiosk' } })).state).toMatch(/^ENDED/);
});

it('checks riders in when their booking is due, not days before', async () => {
  const { ask } = await signedIn();
  const upcoming = await ask('GET', '/bookings/?view=UPCOMING');
  // Being approved is not enough to check in: this booking is still too far ahead, while the one
  // of the other rider is due.
  const later = upcoming.find(({ state }: { state: string }) => state === 'APPROVED');
  expect((await ask('POST', `/bookings/${later.id}/check-in`)).errorCode).toBe('B413');
  const { ask: askNow } = await signedIn('booked@fernwick.example');
  const [due] = await askNow('GET', '/bookings/?view=UPCOMING');
  expect((await askNow('POST', `/bookings/${due.id}/check-in`)).state).toBe('DELIVERED');
});
