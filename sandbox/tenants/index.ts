import { larkfield } from './larkfield';
import type { TenantPlan } from './tenant';

/** The folder of the operator whose app is built here. */
export const folder = process.env.TENANT_FOLDER ?? 'fernwick';
const own: TenantPlan = require(`../../tenants/${folder}/operator.ts`).default;

/** The app's own operator comes first. */
export const tenantPlans = [own, larkfield];
