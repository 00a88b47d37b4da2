/*
 * Lists the navigation apps for each kind of device, with the address that tests for an app and
 * the one that starts a walk.
 */
import type { NavigationApp } from './types';

/** On Android the system itself knows which app the rider wants. */
export const onAndroid: NavigationApp[] = [
  {
    name: 'Google Maps',
    test: 'geo://',
    // `elsewhere` reads `mode=w` as on foot, so a browser gets a walking route.
    directions: (lat, lng) => `google.navigation:q=${lat},${lng}&mode=w`,
  },
];

/**
 * `elsewhere` answers null for these schemes, so `onApple` passes them on unchanged.
 */
export const onIPhone: NavigationApp[] = [
  {
    name: 'Google Maps',
    test: 'comgooglemaps://',
    directions: (lat, lng) => `comgooglemaps://?daddr=${lat},${lng}&directionsmode=walking`,
  },
  {
    name: 'Apple Maps',
    test: 'maps://',
    directions: (lat, lng) => `maps://?daddr=${lat},${lng}&dirflg=w`,
  },
  { name: 'Waze', test: 'waze://', directions: (lat, lng) => `waze://?ll=${lat},${lng}&navigate=yes` },
];
