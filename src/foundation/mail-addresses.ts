/** For texts that leave the phone in reports. The path of a request holds an address in its encoded form. */
export const withoutMailAddresses = (text: string) =>
  text.replace(/[^\s/?&="'<>(),:;[\]{}]+/g, (piece) => (/.(@|%40)./i.test(piece) ? '{email}' : piece));
