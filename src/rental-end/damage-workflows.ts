/*
 * Runs the requests behind the damage screens: storing a photo, sending a report and loading a
 * vehicle's damages. Each workflow starts with an action, puts its success action when the answer
 * is there, and closes the screen it belongs to if there is one. Photos come first: a report
 * refers to them by the ids they got when they were stored. Loading and photos end when their
 * screen is left, while a report goes on.
 */
import { call, put, race, take } from 'typed-redux-saga';
import { sendChange } from '#/backend/changes';
import { compressOrKeep } from '#/backend/compress-image';
import { getRentalDamagesApi, getVehicleDamagesApi, reportDamageApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { recordsOf } from '#/foundation/failure';
import { explainFailure } from '#/foundation/failure/error-alert';
import { NavigationService } from '#/foundation/navigation';
import type { Damage } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { askInTime$, guided } from '#/foundation/workflow/guide';
import { endedByLogout } from '#/foundation/workflow/session';
import { showAlert } from '#/platform/alert';
import { findReportedRental } from '#/rental/ride-records';
import { selectAllRentals } from '#/rental/selectors';
import {
  addSavedPart,
  clearDamages,
  type DamagePhoto,
  type DamageReport,
  getDamages,
  getDamagesFail,
  getDamagesSuccess,
  reportDamage,
  reportDamageFail,
  reportDamageSuccess,
  resetImagesAndFiles,
  takePhotoDamage,
  takePhotoDamageFail,
  takePhotoDamageSuccess,
} from './damage';

const takePhotoDamage$ = guided(
  takePhotoDamageFail,
  function* ({ payload }: ReturnType<typeof takePhotoDamage>) {
    const { photoName, type } = payload;
    const uri = yield* call(compressOrKeep, payload.uri, {
      name: 'Damage report photo',
      use: 'damage-report',
    });
    // The photo has to be in the store before its screen closes, since the description screen
    // beneath shows the report with what the store holds.
    yield* put(takePhotoDamageSuccess(yield* call(sendPhoto$, { photoName, type, uri })));
    NavigationService.leave('DamageTakePhoto');
  },
);

/**
 * Uploads a photo, and tells the rider of a failure: nothing else does, and the rider would think that the photo
 * is there.
 */
function* sendPhoto$(photo: DamagePhoto) {
  try {
    return yield* call(storeFile, photo);
  } catch (error) {
    explainFailure(error);
    // Thrown again after the alert, so that `takePhotoDamage$` stops here: no success is put, and
    // the camera stays open for another try.
    throw error;
  }
}

const reportDamage$ = guided(reportDamageFail, function* ({ payload }: ReturnType<typeof reportDamage>) {
  const { part, files = [], savedImages = [] } = payload;
  const damage = yield* call(sendReport, payload);
  const photoCount = files.length + savedImages.length;
  analytics.track(AnalyticsEvent.DamageReportSubmitted, { partCode: part, photoCount });
  yield* put(reportDamageSuccess(damage));
  // Keeps the report as the rider wrote it, own pictures included. The part picker lists it from
  // there as recently reported, without asking the operator again.
  yield* put(addSavedPart(payload));
  NavigationService.leave('DamageDescription');
  showAlert({
    title: strings('DamageReport.alertTitle'),
    message: strings('DamageReport.alertDescription'),
  });
});

/** Sends the report. When only the answer got lost, the report is known by its photos. */
const sendReport = (report: DamageReport) =>
  sendChange<Partial<Damage>>({
    subject: `damage of vehicle ${report.vehicleId}`,
    wish: [report.part, report.description, report.files],
    // An empty answer becomes `{}`, so a success always carries an object. If the answer is lost,
    // `find` looks for a listed damage that shares at least one photo id with the report; a report
    // without photos can't be recognised this way.
    send: async (options) => (await reportDamageApi({ ...report }, options)).data || {},
    find: async () =>
      (await listDamages(report.vehicleId)).find(({ files }) =>
        files?.some(({ id }) => report.files?.some((photo) => photo.id === id)),
      ),
  });

/** The vehicle's damages. Riders who hold or ride it see them as they were when the ride began. */
async function listDamages(vehicleId: number) {
  // A rental of this vehicle changes the endpoint: with one, the damages are asked for by the
  // rental's id, otherwise by the vehicle's.
  const rental = findReportedRental(null, vehicleId, selectAllRentals(getState()));
  return recordsOf(
    await (rental ? getRentalDamagesApi({ rentalId: rental.id }) : getVehicleDamagesApi({ vehicleId })),
  );
}

const getDamages$ = failingWith(getDamagesFail, function* ({ payload }: ReturnType<typeof getDamages>) {
  yield* put(getDamagesSuccess(yield* askInTime$(() => listDamages(payload.vehicleId))));
});

/** Ends a workflow when the rider leaves its screen: what arrives later would turn up in the next report. */
const endedBy = <Request>(leaving: { type: string }, workflow$: (action: Request) => Generator) =>
  function* (action: Request) {
    // The race cancels whichever side loses. If the rider leaves after one second of a
    // three-second upload, the workflow stops at its `call` and never gets to put its success.
    yield* race([call(workflow$, action), take(leaving.type)]);
  };

/**
 * `reportDamage` is deliberately not tied to `endedBy`: the rider may walk on while the report is
 * being sent, and still gets the thanks and the saved part.
 */
export const damageRoot$ = endedByLogout(function* () {
  yield* watch('latest', takePhotoDamage, endedBy(resetImagesAndFiles, takePhotoDamage$));
  yield* watch('latest', reportDamage, reportDamage$);
  yield* watch('latest', getDamages, endedBy(clearDamages, getDamages$));
});
