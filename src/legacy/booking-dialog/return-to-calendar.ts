import { NavigationService, type ParamsOf } from '#/foundation/navigation';
import { BookingScreenNames } from './flow';

declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingStack: { screen: 'BookingCalendar'; params: ParamsOf<'BookingCalendar'> } | undefined;
  }
}

/** Back to the calendar, which lies open under the later steps. */
export const returnToCalendar = (params: ParamsOf<'BookingCalendar'>) =>
  NavigationService.navigate(BookingScreenNames.BookingStack, {
    screen: BookingScreenNames.BookingCalendar,
    params,
  });
