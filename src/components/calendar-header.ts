import type { TextStyle } from 'react-native';

/** For the library's calendars: its own columns for the weekdays are too narrow for Arabic names. */
export const weekdayNames = (color: string) => {
  const dayHeader: TextStyle = {
    flex: 1,
    marginTop: 2,
    marginBottom: 7,
    textAlign: 'center',
    fontSize: 11,
    color,
  };
  return { 'stylesheet.calendar.header': { dayHeader } };
};
