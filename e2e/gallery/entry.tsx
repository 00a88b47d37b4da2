/**
 * Stands in for the app's root in the build that the journeys use: under /gallery it draws the design system
 * by itself, anywhere else the app.
 */
export const App = location.pathname.startsWith('/gallery')
  ? require('./gallery').Gallery
  : require('#/app/App').App;
