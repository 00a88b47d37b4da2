/** The dates behind the calendars' pictures; all that the app sets is the names of months and days. */
declare module 'xdate' {
  const XDate: { locales: Record<string, Record<string, string | string[]>>; defaultLocale: string };
  export default XDate;
}
