import { call, put, race, select, take } from 'typed-redux-saga';
import { compressOrKeep } from '#/backend/compress-image';
import { getRentalDamagesApi, getVehicleDamagesApi, reportDamageApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { analytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { bodyOf } from '#/foundation/failure';
import { NavigationService } from '#/foundation/navigation';
import { endedByLogout } from '#/foundation/session';
import { strings } from '#/foundation/translations';
import { failingWith, watch } from '#/foundation/workflow';
import { showAlert } from '#/platform/alert';
import { findReportedRental } from '#/rental/ride-records';
import { selectAllRentals } from '#/rental/selectors';
import {
  addSavedPart,
  clearDamages,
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

const takePhotoDamage$ = failingWith(
  takePhotoDamageFail,
  function* ({ payload }: ReturnType<typeof takePhotoDamage>) {
    const { photoName, type } = payload;
    const uri = yield* call(compressOrKeep, payload.uri, {
      name: 'Damage report photo',
      use: 'damage-report',
    });
    yield* put(takePhotoDamageSuccess(yield* call(storeFile, { photoName, type, uri })));
    NavigationService.leave('DamageTakePhoto');
  },
);

const reportDamage$ = failingWith(reportDamageFail, function* ({ payload }: ReturnType<typeof reportDamage>) {
  const { part, files = [], savedImages = [] } = payload;
  const { data } = yield* call(reportDamageApi, { ...payload });
  const photoCount = files.length + savedImages.length;
  analytics.track(AnalyticsEvent.DamageReportSubmitted, { partCode: part, photoCount });
  yield* put(reportDamageSuccess(data || {}));
  yield* put(addSavedPart(payload));
  NavigationService.leave('DamageDescription');
  showAlert({
    title: strings('DamageReport.alertTitle'),
    message: strings('DamageReport.alertDescription'),
  });
});

/** Who rides the vehicle, or holds it, sees its damages as they were when the ride began. */
const getDamages$ = failingWith(getDamagesFail, function* ({ payload }: ReturnType<typeof getDamages>) {
  const { vehicleId } = payload;
  const rental = findReportedRental(null, vehicleId, yield* select(selectAllRentals));
  const answer = rental
    ? yield* call(getRentalDamagesApi, { rentalId: rental.id })
    : yield* call(getVehicleDamagesApi, { vehicleId });
  yield* put(getDamagesSuccess(bodyOf(answer)));
});

/** What arrives after the rider has left would turn up in the next report. */
const endedBy = <Request>(leaving: { type: string }, workflow$: (action: Request) => Generator) =>
  function* (action: Request) {
    yield* race([call(workflow$, action), take(leaving.type)]);
  };

export const damageRoot$ = endedByLogout(function* () {
  yield* watch('latest', takePhotoDamage, endedBy(resetImagesAndFiles, takePhotoDamage$));
  yield* watch('latest', reportDamage, reportDamage$);
  yield* watch('latest', getDamages, endedBy(clearDamages, getDamages$));
});
