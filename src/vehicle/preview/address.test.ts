/*
 * Runs the address parser over the forms it must tell apart: comma, line break, no separator,
 * street alone and a trailing comma.
 */
import { parseAddress } from './address';

test.each([
  ['Main Street 5, 1000 Springfield, Austria', 'Main Street 5', '1000 Springfield'],
  ['Main Street 5\n1000 Springfield', 'Main Street 5', '1000 Springfield'],
  ['Main Street 5 1000 Springfield', 'Main Street 5', '1000 Springfield'],
  ['Main Street 5', 'Main Street 5', ''],
  ['Main Street 5,', 'Main Street 5', ''],
])('%j', (address, street, city) => {
  expect(parseAddress(address)).toEqual({ street, city });
});
