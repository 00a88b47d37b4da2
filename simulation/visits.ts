import type { StartApp, Wanted } from './bundle';

const CORNERS = 4;

type App = ReturnType<StartApp>;
interface Visit {
  app: App;
  params: Record<string, unknown>;
  /** Takes a photo, and gives the operator's id of it. */
  takePhoto: () => string;
}

/** Looks at the damages, which a van's start waits for. */
const lookAtDamages = (end: (map: App['map']) => Wanted) => (visit: Pick<Visit, 'app' | 'params'>) => {
  const { app, params } = visit;
  return (dispatch: App['dispatch']) => {
    if (params.mode !== 'preRental') return;
    dispatch(app.map.preRentalDamageReportOpened(params.rentalId as number));
    dispatch(end(app.map));
  };
};

/** What riders do on screens for which a workflow waits. All others are only looked at. */
export const visits: Record<string, (visit: Visit) => Wanted> = {
  DamageReport: lookAtDamages((map) => map.preRentalDamageReportComplete()),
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

/** What riders tell when they leave a screen. Without it, the workflow would go on waiting. */
export const farewells: Record<string, (visit: Pick<Visit, 'app' | 'params'>) => Wanted> = {
  DamageReport: lookAtDamages((map) => map.preRentalDamageReportCancelled()),
  ParkingReportScreen: ({ app }) => app.map.parkingReportAborted(),
};
