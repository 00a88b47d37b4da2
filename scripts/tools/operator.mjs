/**
 * How a build of the app finds the local operator. Without an origin the addresses belong to the page that
 * shows the app, so one build for the browser works on every port and for every device.
 */
export const operatorAddresses = (origin = '') => ({
  TENANT_DIRECTORY_URL: `${origin}/directory`,
  AUTH_SERVICE_URL: `${origin}/auth`,
  ROUTE_SERVICE_URL: `${origin}/city/routes`,
  MAP_SERVICE_URL: `${origin}/city/map`,
  BUSINESS_PORTAL_URL: `${origin}/pages`,
  PUBLIC_ASSETS_URL: `${origin}/pictures/`,
  MAPBOX_PUBLIC_ACCESS_TOKEN: 'local',
  // The operator takes the variable as well, and both must hold the same.
  API_SIGNING_SECRET: process.env.API_SIGNING_SECRET ?? 'fernwick-development-secret',
});
