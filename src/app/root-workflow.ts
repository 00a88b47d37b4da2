import { fork } from 'typed-redux-saga';
import { credentialsRoot$ } from '#/backend/credentials';
import { pushTokenRoot$ } from '#/backend/push-token';
import { dockingRoot$ } from '#/bookings/docking-workflows';
import { bookingsRoot$ } from '#/bookings/workflows';
import { startRoots } from '#/foundation/workflow';
import { verificationRoot$ } from '#/onboarding/verification/workflows';
import { packagesRoot$ } from '#/payment/products/package-workflows';
import { vouchersRoot$ } from '#/payment/products/voucher-workflows';
import { paymentRoot$ } from '#/payment/workflows';
import { businessRoot$ } from '#/profile/business/workflows';
import { mapRoot$ } from '#/rental/root-workflow';
import { afterRideRoot$ } from '#/rental-end/after-ride-workflows';
import { damageRoot$ } from '#/rental-end/damage-workflows';
import { networkRetryRoot$, outageRetryRoot$ } from '#/session/connection';
import { globalErrorRoot$ } from '#/session/failures';
import { authRoot$ } from '#/session/root-workflow';
import { tenantGuard$ } from '#/session/tenant-guard';

/** Runs everything that goes on behind the screens, from the app's first moment to its last. */
export function* rootWorkflow() {
  yield* fork(tenantGuard$);
  yield* startRoots({
    credentials: credentialsRoot$,
    auth: authRoot$,
    map: mapRoot$,
    payment: paymentRoot$,
    verification: verificationRoot$,
    bookings: bookingsRoot$,
    vouchers: vouchersRoot$,
    packages: packagesRoot$,
    damage: damageRoot$,
    afterRide: afterRideRoot$,
    pushToken: pushTokenRoot$,
    business: businessRoot$,
    errors: globalErrorRoot$,
    docking: dockingRoot$,
    networkRetry: networkRetryRoot$,
    outageRetry: outageRetryRoot$,
  });
}
