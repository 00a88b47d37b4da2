import { NavigationService } from '#/foundation/navigation';
import { BookingScreenNames, laterSteps } from './flow';

declare module '#/foundation/navigation' {
  interface RouteParams {
    BookingStack: { screen: 'BookingCalendar' } | undefined;
    BookingCalendar: undefined;
  }
}

/**
 * Back to the calendar, which lies open under the later steps. Another vehicle for a trip has begun without it, so it
 * opens above them: they go, or the way on would lead down to them, past the calendar, which closes the dialog.
 */
export function returnToCalendar() {
  NavigationService.navigate(BookingScreenNames.BookingStack, {
    screen: BookingScreenNames.BookingCalendar,
  });
  for (const step of laterSteps) NavigationService.remove(step);
}
