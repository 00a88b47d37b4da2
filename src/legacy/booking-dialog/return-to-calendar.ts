import { NavigationService } from '#/foundation/navigation';
import { BookingScreenNames } from './flow';

declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingStack: { screen: 'BookingCalendar' } | undefined;
    BookingCalendar: undefined;
  }
}

/** Back to the calendar, which lies open under the later steps. */
export const returnToCalendar = () =>
  NavigationService.navigate(BookingScreenNames.BookingStack, {
    screen: BookingScreenNames.BookingCalendar,
  });
