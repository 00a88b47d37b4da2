import { fernwick } from './fernwick';
import { larkfield } from './larkfield';

export const tenantPlans = [fernwick, larkfield];
