import { constructRentalRequestPayload } from './request-payload';

type Context = Parameters<typeof constructRentalRequestPayload>[0];
type Options =
  ReturnType<typeof constructRentalRequestPayload> extends (options: infer Given) => unknown ? Given : never;

const personal = { startRentalState: 'ACTIVE', userGroupCode: null, type: 'PERSONAL' };
const business = { startRentalState: 'ACTIVE', type: 'BUSINESS' };
const groups = { businessMembership: { code: 'M1' }, business: { code: 'B1' } };

test.each<[string, Context, Partial<Options>, object]>([
  ['an unknown place', { vehicleId: 5 }, {}, { ...personal, vehicleId: 5 }],
  [
    'a place on the equator, and a rate',
    { vehicleId: 5, latitude: 0, longitude: 16, vehicle: { pricingOption: { priceSettingId: 12 } } },
    { withInsurance: true },
    {
      ...personal,
      vehicleId: 5,
      priceSettingId: 12,
      additions: ['INSURANCE'],
      positionOfUser: { type: 'Point', coordinates: [16, 0] },
    },
  ],
  [
    'a scanned vehicle',
    { vehicleId: 5, vehicle: { code: 'X1', codeScanned: true }, deepLinkRef: 'poster' },
    {},
    { ...personal, vehicleCode: 'X1', ref: 'poster' },
  ],
  ['the company', { selectedBalance: 'business', ...groups }, {}, { ...business, userGroupCode: 'M1' }],
  [
    'the company that the rider manages',
    { selectedBalance: 'business', businessMembership: false, business: { code: 'B1' } },
    {},
    { ...business, userGroupCode: 'B1' },
  ],
  [
    'what the rider answered last',
    { selectedBalance: 'business', ...groups },
    { accountType: 'PERSONAL' },
    personal,
  ],
  ['a bought balance', { selectedBalance: { id: 1 }, ...groups }, {}, personal],
])('%s', (_, context, options, expected) => {
  const build = constructRentalRequestPayload(context);
  // The payload is compared as it is sent: what is undefined stays behind.
  expect(JSON.parse(JSON.stringify(build({ startRentalState: 'ACTIVE', ...options })))).toEqual(expected);
});
