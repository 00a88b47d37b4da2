/*
 * Passes on the two capture screens, and gives both of them options without a header or a swipe
 * back.
 */
import { VehicleConditionCameraScreen } from './camera-screen';
import { VehicleConditionCaptureScreen } from './instruction-screen';

export { VehicleConditionCameraScreen, VehicleConditionCaptureScreen };

export const vehicleConditionCaptureNavigationOptions = { headerShown: false, gestureEnabled: false };
export const vehicleConditionCameraNavigationOptions = { headerShown: false, gestureEnabled: false };
