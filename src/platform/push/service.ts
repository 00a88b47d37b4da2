/** The push service takes the app down when it is asked anything before its start. */
export const pushService = { isStarted: false };
