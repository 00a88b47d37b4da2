import { createAction } from '@reduxjs/toolkit';

/** Starts the loop that offers pending requests to join a business account. */
export const scheduleGetBusinessRequests = createAction('GET_BUSINESS_REQUESTS_EVERY_30_SEC');
