import { PageLight } from '#/components/operators-light';
import { AppStack } from '#/foundation/navigation';
import { BookingCalendar } from './calendar-screen';
import { BookingScreenNames } from './flow';

/** The older way to book: a calendar first, and over it step after step. */
export const BookingStack = () => (
  <PageLight under="header">
    <AppStack.Navigator screenOptions={{ headerShown: false, animation: 'fade_from_bottom' }}>
      <AppStack.Screen name={BookingScreenNames.BookingCalendar} component={BookingCalendar} />
    </AppStack.Navigator>
  </PageLight>
);
