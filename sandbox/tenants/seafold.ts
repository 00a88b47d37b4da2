import type { TenantPlan } from '../tenant';

/** An operator whose directory entry names no core address; the app must get along with what it knows. */
export const seafold: TenantPlan = {
  uuid: '5e1f0c94-7b2d-4a38-a6c1-d83f4b9e2077',
  code: '3090',
  name: 'Seafold',
  production: true,
  currency: 'EUR',
  withoutCoreUrl: true,
  appLink: 'https://go.seafold.example/app/',
  features: [],
  rules: {},
  settings: { 'theme.colors.map': { mapStyle: 'fernwick/light' }, 'app.main': { name: 'Seafold' } },
};
