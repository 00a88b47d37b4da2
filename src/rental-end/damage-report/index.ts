export { DamageDescription, damageDescriptionNavigationOptions } from './description-screen';
export { DamageTakePhoto, damageTakePhotoNavigationOptions } from './photo-screen';
export { DamageReport, damageReportNavigationOptions } from './report-screen';
