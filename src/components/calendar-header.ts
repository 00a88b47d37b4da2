import type { TextStyle } from 'react-native';

/** Styles for the weekdays of the library's calendars, whose own columns are too narrow for Arabic names. */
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
