import { expect, journey } from './journey';

journey(
  'A rider asks the older operator for a vehicle on their own days',
  async ({ page, operator, signIn, open, picture }) => {
    const { control } = operator;
    control.setFeature('booking:mobile-flow-v2', false);
    control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
    control.setSetting('booking', { reason: { businessUser: 'required' } });
    await signIn('business');
    await open('/map?appMode=STATION_BASED&bookingBranchId=12');
    const button = (name: string | RegExp) => page.getByRole('button', { name });
    await button('Deny').tap();
    await button('Request a Booking').tap();
    await button('Return location: Central Station').tap();
    await page.getByPlaceholder('Search').fill('harb');
    await picture('older request return stations');
    await button('Old Harbour').tap();
    await button('Return location: Old Harbour').waitFor();
    const day = (date: string) => page.getByTestId(`booking-request-day-${date}`);
    await day('2026-05-06').tap();
    await day('2026-05-08').tap();
    await button('Next step').last().waitFor();
    await picture('older request times');
    await button('Next step').last().tap();
    await page.getByRole('radio', { name: 'Business trip' }).first().tap();
    await expect(button('Next step').last()).toBeDisabled();
    await page.getByPlaceholder('Reason').fill('Visit to a client');
    await picture('older request trip type');
    await button('Next step').last().tap();
    await button('Select').first().waitFor();
    await picture('older request vehicles');
    await button('Select').first().tap();
    await page.getByText('Total:').waitFor();
    await picture('older request summary');
    // An impatient rider presses twice, which must send one request.
    await button('Confirm').evaluate((confirm: HTMLElement) => {
      confirm.click();
      confirm.click();
    });
    await page.getByText('Your booking request has been submitted.').waitFor();
    await picture('older request sent');
    const sent = control.received('POST /bookings');
    expect(sent).toHaveLength(1);
    expect(sent[0].body).toMatchObject({
      branchId: 12,
      endBranchId: 11,
      startTime: '2026-05-06T07:00:00.000Z',
      endTime: '2026-05-08T16:00:00.000Z',
      rentalType: 'BUSINESS',
      reason: 'Visit to a client',
      requestBooking: true,
    });
  },
  { at: '2026-05-04T08:00:00Z' },
);

journey(
  'A rider who asks for a vehicle reads only what they still have to do for it',
  async ({ page, operator, signIn, open }) => {
    operator.control.setFeature('booking:mobile-flow-v2', false);
    operator.control.setSetting('user.newsletter.options', { receiveNews: { enabled: false } });
    await signIn('licence');
    await open('/map?appMode=STATION_BASED&bookingBranchId=12');
    const button = (name: string) => page.getByRole('button', { name });
    await button('Request a Booking').tap();
    const day = page.getByTestId('booking-request-day-2026-05-06');
    await day.tap();
    await day.tap();
    await button('Next step').last().tap();
    await page.getByRole('radio', { name: 'Personal trip' }).first().tap();
    await button('Next step').last().tap();
    await button('Requirements').first().tap();
    await page.getByText('Please have your driving licence checked.').waitFor();
    await expect(page.getByText('Please pay your open invoices.')).toHaveCount(0);
  },
  { at: '2026-05-04T08:00:00Z' },
);
