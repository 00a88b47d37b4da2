const PHONE_NUMBER = /(?:\+|%2B|\b00)\d(?:[\s()/.-]?\d){6,14}\b/gi;
/** Whoever knows it can ask to join the company. */
const COMPANY_CODE = /(\/groups\/)[^/\s"']+(?=\/(?:join|leave))/gi;

/** For texts that leave the phone in reports. The path of a request holds an address in its encoded form. */
export const withoutMailAddresses = (text: string) =>
  text.replace(/[^\s/?&="'<>(),:;[\]{}]+/g, (piece) => (/.(@|%40)./i.test(piece) ? '{email}' : piece));

/** The same for everything else that tells who the rider is or lets others act for them. */
export const withoutPersonalData = (text: string) =>
  withoutMailAddresses(text).replace(PHONE_NUMBER, '{phone}').replace(COMPANY_CODE, '$1{code}');
