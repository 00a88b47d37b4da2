/**
 * The street and city of an address. Operators write it as one text: "Main Street 5, 1000 Springfield", or without
 * the comma.
 */
export function parseAddress(address: string): { street: string; city: string } {
  const [street = '', city, ...more] = address.split(/[,\n]/).map((piece) => piece.trim());
  if (city !== undefined || more.length) return { street, city: city ?? '' };
  const parts = /^(.+?)\s+(\d{4,5}\s+[^,]+)/.exec(address);
  return parts ? { street: parts[1].trim(), city: parts[2].trim() } : { street: address, city: '' };
}
