/** Keys of every service that a build can have, as on a machine that builds for a store. */
export const serviceKeys = {
  APPLE_MERCHANT_ID: 'merchant.app.fernwick',
  APPS_FLYER_DEV_KEY: 'appsflyer',
  BRAZE_ENDPOINT: 'sdk.braze.example',
  BRAZE_SENDER_ID: '1234567890',
  FACEBOOK_APP_ID: '4711',
  FACEBOOK_CLIENT_TOKEN: 'facebook',
  GOOGLE_IOS_CLIENT_ID: '12-ab.apps.googleusercontent.com',
  IOS_APP_ID: '1234567890',
  IOS_BRAZE_API_KEY: 'braze',
  SENTRY_DSN: 'https://key@sentry.example/1',
  SENTRY_ORG: 'fernwick',
  SENTRY_PROJECT: 'rider',
};
