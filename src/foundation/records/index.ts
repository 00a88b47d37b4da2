export type * from './branch';
export type * from './customer';
export type * from './geo';
export type * from './payment';
export type * from './rental';
export type * from './tenant';
export type * from './vehicle';
