import { getTermsLocator, type LocatedRequest } from './terms-locator';

test.each<[string, LocatedRequest | null, unknown]>([
  ['a code in the path', { path: '/vehicles/code/A%20B?x=1#y' }, { vehicleCode: 'A B' }],
  ['a code that no one encoded', { path: '/vehicles/code/100%' }, { vehicleCode: '100%' }],
  ['an id in the path', { path: '/vehicles/12/locate' }, { vehicleId: 12 }],
  ['a word after the vehicles', { path: '/vehicles/12x?branchId=3' }, { branchId: 3 }],
  ['the query', { path: '/rentals/requirements?branchId=3' }, { branchId: 3 }],
  ['parameters over the query', { path: '/x?vehicleId=1', params: { vehicleId: 2 } }, { vehicleId: 2 }],
  ['the body over both', { path: '/rentals?vehicleId=1', body: { vehicleId: '7' } }, { vehicleId: 7 }],
  [
    'the code first',
    { path: '/rentals', body: { vehicleId: 7, vehicleCode: ' A1' } },
    { vehicleCode: ' A1' },
  ],
  ['a blank code', { path: '/rentals', body: { vehicleCode: ' ', branchId: 4 } }, { branchId: 4 }],
  ['no place at all', { path: '/rentals', body: { vehicleId: 0, branchId: 1.5 } }, { branchId: 2 }],
  ['no request', null, { branchId: 2 }],
])('%s', (_, request, expected) => {
  expect(getTermsLocator(request, [undefined, '', 2, 9])).toEqual(expected);
});
