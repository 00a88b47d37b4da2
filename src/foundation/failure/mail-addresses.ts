const PHONE_NUMBER = /(?:\+|%2B|\b00)\d(?:[\s()/.-]?\d){6,14}\b/gi;
/** A company's code in the path of a request: whoever knows it can ask to join the company. */
const COMPANY_CODE = /(\/groups\/)[^/\s"']+(?=\/(?:join|leave))/gi;

/**
 * Removes mail addresses from a text that leaves the phone in a report. The path of a request holds them
 * encoded.
 */
export const withoutMailAddresses = (text: string) =>
  text.replace(/[^\s/?&="'<>(),:;[\]{}]+/g, (piece) => (/.(@|%40)./i.test(piece) ? '{email}' : piece));

/**
 * Removes mail addresses, phone numbers and company codes, which tell who the rider is or let others act for
 * them.
 */
export const withoutPersonalData = (text: string) =>
  withoutMailAddresses(text).replace(PHONE_NUMBER, '{phone}').replace(COMPANY_CODE, '$1{code}');
