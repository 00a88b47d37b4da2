import { profileFromStep } from './address-fields';

const shown = (fields?: unknown) =>
  profileFromStep({ type: 'profile_address', fields: fields as never }).map(
    ({ name, required }) => name + (required ? '!' : ''),
  );
const all = ['street', 'houseNumber', 'addressAddition', 'postcode', 'city'];

test.each([
  ['in the usual order', [{ name: 'city', required: true }, { name: 'street' }], ['street', 'city!']],
  ['without fields that no address has', [{ name: 'planet', required: true }, { name: 'city' }], ['city']],
  ['whole where no field is named', undefined, all],
  ['whole where none of the fields is known', [{ name: 'planet', required: true }], all],
  ['whole for an empty list', [], all],
])('an address is asked for %s', (_, fields, expected) => {
  expect(shown(fields)).toEqual(expected);
});
