import type { RootState } from '#/foundation/store';
import { isLicenseRejectedSelector, isLicenseVerifiedSelector, isManuallyVerifiedSelector } from './licence';

const byProvider = { verification: true, veriff: true };
const byPeople = { verification: true, manualVerification: true, manualDrivingLicenseVerification: true };

test.each([
  ['nobody asks', {}, { licenseVerificationState: 'REJECTED' }, 'provider people'],
  ['the papers are with the provider', byProvider, { licenseVerificationState: 'REVIEW' }, 'provider people'],
  ['the provider wants new ones', byProvider, { licenseVerificationState: 'RETRY' }, 'people'],
  ['the provider has refused', byProvider, { licenseVerificationState: 'REJECTED' }, 'people rejected'],
  ['the rider isn’t known yet', byProvider, { licenseVerificationState: '' }, 'people'],
  ['people have seen nothing', byPeople, { manualVerificationState: 'UNVERIFIED' }, 'provider'],
  ['people have the papers', byPeople, { manualVerificationState: 'PROCESSING' }, 'provider people'],
  ['the rider isn’t known yet to people', byPeople, { manualVerificationState: '' }, 'provider people'],
])('%s: the licence is good enough for "%4$s"', (_, navigation, customer, expected) => {
  const state = { auth: { settings: { navigation }, getCustomer: { customer } } } as unknown as RootState;
  const said = {
    provider: isLicenseVerifiedSelector(state),
    people: isManuallyVerifiedSelector(state),
    rejected: isLicenseRejectedSelector(state),
  };
  expect(Object.entries(said).flatMap(([name, isTrue]) => (isTrue ? name : []))).toEqual(expected.split(' '));
});
