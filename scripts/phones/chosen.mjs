/*
 * Signs in through the sandbox, reads records from the operator, and builds a table that leads
 * from the name of a screen to the parameters it opens with. The requests run one after another
 * because both package queries need the id of the branch. Several screens share one record, so a
 * ride or branch looks the same wherever it appears.
 */
import { signedIn } from '../../sandbox/trial.ts';

const address = 'http://operator.test/pages/terms';

/** What riders have chosen before these screens open, with records as the operator writes them. */
export async function chosenBefore() {
  const { ask } = await signedIn();
  const [ride] = await ask('GET', '/rentals?page=0&size=5&state=ENDED');
  const [branch] = await ask('GET', '/branches');
  const [selectedPackage] = await ask('GET', `/packages?branchId=${branch.id}&hasValue=true`);
  // Without a match, `ridePass` is undefined and nothing fails here, whereas a missing ride,
  // branch, vehicle or `selectedPackage` throws as soon as its id or code is read.
  const [ridePass] = await ask('GET', `/packages?branchId=${branch.id}&hasValue=false`);
  const [vehicle] = await ask('GET', '/vehicles');
  const { id, name } = branch;
  const capture = { rentalId: ride.id };
  return {
    RideDetails: { ride },
    Summary: { rental: ride },
    DamageDescription: { part: 'Front wheel', vehicleId: vehicle.id },
    VehicleConditionCaptureScreen: capture,
    VehicleConditionCameraScreen: capture,
    AllPayments: { selectedPackage },
    Ideal: { code: selectedPackage.code },
    IdealWebView: { uri: address },
    PaymentWebView: { uri: address },
    WebViewFrame: { url: address, headerTitle: 'Terms' },
    TextScreen: { title: 'Where to park', text: 'Only beside the wall.' },
    RidePassPlan: { ridePass },
    RidePassSummary: { ridePass },
    ProfileEditField: { field: 'email', header: 'Email', required: true },
    DockingStationVehicleList: {
      vehicles: [{ ...vehicle, soc: 80 }],
      category: { id: vehicle.categoryId, name: 'Bike' },
    },
    BookingRequestNavigatorLegacy: { startStation: { id, name } },
    StationDetails: { branchId: id },
    BookingCityStations: { city: branch.address?.city ?? name },
    TermsAcceptance: { refusal: { errorCode: 'T100', locator: { branchId: id } } },
    GroupRideRules: { mode: 'readOnly' },
  };
}
