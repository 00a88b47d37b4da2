/*
 * Answers the app's calls about rides: what a ride requires, starting or holding a vehicle, the
 * commands during a ride, its end, and what is added to it afterwards. The handlers find the rider
 * and the ride, check the request and leave changes of state to the functions in rides. Checks
 * come before the changes they guard, since refuse breaks off the request at once. Replies about a
 * single ride mostly go through tell, so the app sees the state after the command.
 */
import type { RentalState } from '../../src/foundation/records';
import { checkAdditions } from '../bookings/additions';
import { checkFiles } from '../engine/files';
import { bodyOf, done, numberOf, refuse, reply, replyPage, riderOf, type Subsystem } from '../engine/http';
import { categoriesOf } from '../fleet/categories';
import { findVehicle, findVehicleByCode } from '../fleet/vehicles';
import { checkBusiness } from '../riders/groups';
import { checkRequirements, requirementsOf } from '../riders/requirements';
import { phoneOf } from '../town/branches';
import { checkSpot } from '../town/stations';
import { checkEnd } from './end-check';
import {
  buyTime,
  cancel,
  currentRides,
  drive,
  end,
  findRide,
  isCurrent,
  move,
  park,
  type Ride,
  type RideWish,
  reserve,
  ridesBy,
  settleRides,
  start,
  tell,
} from './rides';

/**
 * Also carries the fields of RideWish, because the request is handed on to reserve as a whole.
 */
interface RentalRequest extends RideWish {
  startRentalState?: 'RESERVATION' | 'ACTIVE' | 'START';
  vehicleId?: number;
  vehicleCode?: string;
}

/**
 * One shape for all commands; which fields count depends on operationType.
 */
interface Operation {
  operationType?: string;
  vehicleCode?: string;
  additions?: string[];
  fileId?: unknown;
  parkingReport?: { note?: string };
  communicationChannel?: string;
}

/** Refuses commands that this kind of vehicle doesn't know. */
function checkCommand({ vehicle, rider }: Ride, operation: string) {
  const all = categoriesOf(rider.tenant);
  const category = all.find(({ id }) => id === vehicle.categoryId);
  // A tailbox may be declared on the category or on its parent, and either is enough. Forbidden
  // operations, in contrast, are read from the vehicle's own category only. An unknown category
  // leaves both places undefined, so nothing is forbidden but OPEN_TAILBOX is refused.
  const family = [category, all.find(({ id }) => id === category?.parentId)];
  const hasTailbox = family.some((one) => one?.appProperties?.tailbox);
  const isForbidden = category?.sharedProperties?.disallowedRentalOperations?.includes(operation);
  if (isForbidden || (operation === 'OPEN_TAILBOX' && !hasTailbox)) {
    refuse(409, 'R250', "This vehicle can't do that.");
  }
}

const CORNERS = 4;

/**
 * Refuses the end of a ride without the pictures and notes that the operator wants before it takes a vehicle
 * back.
 */
function checkFarewell(ride: Ride, { fileId, parkingReport }: Operation) {
  const { tenant } = ride.rider;
  // An operator without rental settings counts as wanting the photo, but no report.
  const { takePhotoAfterRental = true, parkingReport: wantsReport } = tenant.settings.rental ?? {};
  const category = categoriesOf(tenant).find(({ id }) => id === ride.vehicle.categoryId);
  // Capturing the condition replaces the single parking photo. Only files already attached to the
  // ride count here, because the fileId of the END command is added later: three files and a
  // fileId still give R251.
  if (category?.appProperties?.requireConditionCaptureAtRentalEnd) {
    if (ride.files.length < CORNERS) {
      refuse(409, 'R251', 'Please take a photo of each corner of the vehicle first.');
    }
  } else if (tenant.rules.parkingPhotoOrNoEnd && takePhotoAfterRental && !fileId) {
    refuse(409, 'R252', 'Please take a photo of the parked vehicle first.');
  }
  if (wantsReport && !parkingReport) refuse(409, 'R253', 'Please tell the next rider where you parked.');
}

export const rentals: Subsystem = {
  settle: settleRides,
  front(routes) {
    // Without a vehicleCategoryId the answer leaves out the driving licence, which is asked for
    // certain categories only.
    routes.get('/rentals/requirements', (c) =>
      reply(c, requirementsOf(riderOf(c), numberOf(c.req.query('vehicleCategoryId')))),
    );

    routes.get('/rentals', (c) => {
      const rider = riderOf(c);
      for (const ride of currentRides(rider)) move(ride, phoneOf(c));
      // Without any state parameter, the app gets the rides that are active or on hold.
      const states = (c.req.queries('state') ?? ['ACTIVE', 'RESERVATION']) as RentalState[];
      const found = ridesBy(rider).filter(({ state }) => states.includes(state));
      // Without a page parameter the whole list goes out in its stored order; with one, it is
      // turned round first.
      if (c.req.query('page') === undefined) return reply(c, found.map(tell));
      return replyPage(c, found.toReversed(), 5, tell);
    });

    routes.post('/rentals', async (c) => {
      const rider = riderOf(c);
      const request = await bodyOf<RentalRequest>(c);
      // A code takes precedence over an id when the request has both.
      const vehicle = request.vehicleCode
        ? findVehicleByCode(c.var.tenant, request.vehicleCode)
        : findVehicle(c.var.tenant, Number(request.vehicleId));
      const { startRentalState = '', type, userGroupCode, additions } = request;
      if (!['RESERVATION', 'ACTIVE', 'START'].includes(startRentalState)) {
        const reason = `No such state to begin with: ${startRentalState}`;
        refuse(400, 'R200', 'Something went wrong. Please try again.', reason);
      }
      // These three checks precede reserve and start, so a refused request neither holds a vehicle
      // nor begins a ride. They also apply when a rider starts a vehicle that they already hold.
      checkRequirements(rider, vehicle.categoryId);
      checkBusiness(rider, userGroupCode, type);
      checkAdditions(c.var.tenant, additions, vehicle.categoryId);
      // ACTIVE and START mean the same here: the ride begins at once.
      const startsNow = startRentalState !== 'RESERVATION';
      // A rider who scans the code of the vehicle that they hold starts that ride.
      const own = currentRides(rider).find(
        (ride) => ride.vehicle === vehicle && ride.state === 'RESERVATION',
      );
      // Asking again to hold a vehicle that the rider holds returns the existing ride instead of
      // reserving twice. The match compares vehicle objects, not ids, so the fleet lookup has to
      // give the same object that the ride refers to.
      const ride = own ?? reserve(rider, vehicle, { ...request, startsNow });
      if (startsNow) start(ride, phoneOf(c));
      return reply(c, tell(ride));
    });

    routes.get('/rentals/:id', (c) => reply(c, tell(findRide(riderOf(c), c.req.param('id')))));

    routes.patch('/rentals/:id', async (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      const { additions } = await bodyOf<{ additions?: string[] }>(c);
      if (!isCurrent(ride)) refuse(409, 'R246', 'This ride has already ended.');
      checkAdditions(c.var.tenant, additions, ride.vehicle.categoryId);
      // The new list replaces the old one: an empty list clears the additions, a missing one
      // leaves them as they are.
      if (additions) ride.additions = additions;
      return reply(c, tell(ride));
    });

    routes.delete('/rentals/:id', (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      cancel(ride);
      return reply(c, tell(ride));
    });

    routes.post('/rentals/:id/operation', async (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      const operation = await bodyOf<Operation>(c);
      const { operationType = '', vehicleCode, additions, fileId, parkingReport } = operation;
      // The code is optional; if the app sends one, it guards against commands for a neighbouring
      // vehicle.
      if (vehicleCode && vehicleCode !== ride.vehicle.code) {
        refuse(409, 'R247', `This is another vehicle. Yours has the code ${ride.vehicle.code}.`);
      }
      // Comes before the commands because checkEnd judges the place where the vehicle stands.
      move(ride, phoneOf(c));
      checkCommand(ride, operationType);
      checkAdditions(c.var.tenant, additions, ride.vehicle.categoryId);
      const isPhase = operationType === 'PARK' || operationType === 'DRIVE';
      // PARK and DRIVE have to say how the lock was moved; a missing channel becomes an empty
      // string and is refused too.
      if (isPhase && !['API', 'BLE'].includes(operation.communicationChannel ?? '')) {
        refuse(400, 'R254', 'Something went wrong. Please try again.', 'Who moved the lock: API or BLE?');
      }
      if (operationType === 'START') {
        if (additions) ride.additions = additions;
        start(ride, phoneOf(c));
      } else if (operationType === 'PARK') park(ride);
      else if (operationType === 'DRIVE') drive(ride);
      else if (operationType === 'OPEN_TAILBOX') {
        // Changes nothing on the ride; the command only has to be allowed at this moment.
        if (ride.state !== 'ACTIVE') refuse(409, 'R246', 'This ride has already ended.');
      } else if (operationType === 'END') {
        // The app is told only the first failed requirement.
        const { requirements, surcharges } = checkEnd(ride);
        const [failed] = requirements.failedRequirements;
        if (failed) refuse(409, 'R248', failed.message);
        // Only an active ride owes photos and a note; in other states the command goes on to end
        // without them.
        if (ride.state === 'ACTIVE') checkFarewell(ride, operation);
        // Checked before it is stored, so a refused file neither joins the ride nor lets it end.
        if (fileId) checkFiles(c, [fileId]);
        if (fileId) ride.files.push(fileId);
        if (parkingReport) ride.vehicle.parkingReport = parkingReport;
        // Surcharges are in the operator's currency and end gets them times 100: 15 for parking
        // outside plus 2 for a surcharge area make 1700. Without surcharges it gets 0.
        end(
          ride,
          surcharges.reduce((sum, { value }) => sum + value * 100, 0),
        );
      } else
        refuse(400, 'R249', 'Something went wrong. Please try again.', `No such operation: ${operationType}`);
      return reply(c, tell(ride));
    });

    // Uses the same checkEnd as the END command, so the app can show surcharges and obstacles
    // beforehand. The photos and the note are not part of this answer.
    routes.post('/rentals/:id/check/end', (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      move(ride, phoneOf(c));
      return reply(c, checkEnd(ride));
    });

    routes.post('/rentals/:id/buy-reservation', (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      buyTime(ride, Number(c.req.query('minutes')));
      return reply(c, tell(ride));
    });

    routes.put('/rentals/:id/parking-reservation', async (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      // A body without stationId counts as null and gives up the reserved place.
      const { stationId = null } = await bodyOf<{ stationId?: number | null }>(c);
      if (!isCurrent(ride)) refuse(409, 'R246', 'This ride has already ended.');
      // Asking again for the station that the ride already has reserved passes without another
      // check of the spot.
      if (stationId !== null && stationId !== ride.reservedReturnStationId)
        checkSpot(c.var.tenant, stationId);
      ride.reservedReturnStationId = stationId;
      return reply(c, tell(ride));
    });

    routes.post('/rentals/:id/files', async (c) => {
      const ride = findRide(riderOf(c), c.req.param('id'));
      const ids = await bodyOf<unknown[]>(c);
      // All ids are checked before the first is added, so one bad id keeps the whole batch out.
      checkFiles(c, ids);
      ride.files.push(...ids);
      return done(c);
    });

    routes.post('/rentals/:id/feedback', async (c) => {
      // The ride is looked up before the body is read, and new feedback replaces what was there.
      findRide(riderOf(c), c.req.param('id')).feedback = await bodyOf(c);
      return done(c);
    });

    routes.post('/rentals/:id/cleanliness-rating', async (c) => {
      findRide(riderOf(c), c.req.param('id')).cleanliness = await bodyOf(c);
      return done(c);
    });

    routes.get('/vehicle-cards', (c) => {
      const ride = findRide(riderOf(c), c.req.query('rentalId'));
      // Other categories get an empty list, not a refusal.
      if (ride.vehicle.categoryId !== 5) return reply(c, []);
      const instructions = 'Hold the card to the charger, then plug in.';
      const card = {
        id: 1,
        type: 'CHARGING',
        provider: 'Gridway',
        cardNumber: '7001 2244',
        pin: '4711',
        instructions,
      };
      return reply(c, [card]);
    });
  },
};
