import { createTestIDFactory } from '#/foundation/test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    VehicleConditionCaptureScreen: ConditionCaptureParams;
    VehicleConditionCameraScreen: ConditionCaptureParams;
  }
}

export interface ConditionCaptureParams {
  rentalId: number;
  /** Where the photos lie on the phone, in the order of the steps. A rider who leaves the screens loses them. */
  capturedPhotoUris?: string[];
}

const step = <const Corner extends string>(corner: Corner, image: number) => ({
  titleKey: `VehicleConditionCapture.${corner}.title` as const,
  subtitleKey: `VehicleConditionCapture.${corner}.subtitle` as const,
  image,
});

/** The corners to photograph, once around the vehicle. */
export const VEHICLE_CONDITION_STEPS = [
  step('frontRight', require('#assets/images/condition-capture-front-right.png')),
  step('frontLeft', require('#assets/images/condition-capture-front-left.png')),
  step('rearLeft', require('#assets/images/condition-capture-rear-left.png')),
  step('rearRight', require('#assets/images/condition-capture-rear-right.png')),
];

export const VehicleConditionCaptureTestID = createTestIDFactory('vehicle-condition-capture', {
  takePhotoButton: 'take-photo-button',
  shutterButton: 'shutter-button',
});
