import { fernwick } from './fernwick';
import { larkfield } from './larkfield';
import { seafold } from './seafold';

export const tenantPlans = [fernwick, larkfield, seafold];
