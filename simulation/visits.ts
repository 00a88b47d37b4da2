import type { StartApp } from './bundle';
import type { Wanted } from './phone';

const CORNERS = 4;

interface Visit {
  app: ReturnType<StartApp>;
  params: Record<string, unknown>;
  /** The operator's id of a photo that has arrived. */
  takePhoto: () => string;
}

/** What riders do on screens for which a workflow waits. All others are only looked at. */
export const visits: Record<string, (visit: Visit) => Wanted> = {
  ParkingReportScreen: ({ app }) =>
    app.map.parkingReportCompleted({ parkingReport: { note: 'Behind the bakery' } }),
  VehicleConditionCaptureScreen: ({ app, params, takePhoto }) => {
    const rentalId = params.rentalId as number;
    return async (dispatch) => {
      const fileIds = Array.from({ length: CORNERS }, takePhoto);
      const isKept = await app.postRentalFilesApi({ rentalId, fileIds }).catch(() => null);
      if (isKept) dispatch(app.map.rentalOperation({ rentalId, state: 'END' }));
    };
  },
};

/** A screen that is left without them would keep its workflow waiting. */
export const farewells: Record<string, (app: ReturnType<StartApp>) => Wanted> = {
  ParkingReportScreen: (app) => app.map.parkingReportAborted(),
};
