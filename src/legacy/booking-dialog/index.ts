export { AddAdditions, addAdditionsNavigationOptions } from './additions';
export { ChooseBookingType, chooseBookingTypeNavigationOptions } from './booking-type';
export { ReturnStationSelectionScreen } from './return-stations';
export { BookingStack } from './stack';
export { InfoSection, infoSectionNavigationOptions } from './summary/screen';
export { ChooseVehicleType, chooseVehicleTypeNavigationOptions } from './vehicle-category';
export { VehicleFeatures, vehicleFeaturesNavigationOptions } from './vehicle-features';
