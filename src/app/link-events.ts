import { analytics } from '#/foundation/analytics';
import { ConsentService } from '#/foundation/analytics/consent';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import type { LinkParameters, LinkPlan } from './link-plan';

export type LinkSource = 'link' | 'cold_start' | 'appsflyer' | 'in_app';

interface LinkEvent {
  path: string;
  source: LinkSource;
  outcome: LinkPlan['outcome'];
  paramKeys: string[];
}

/** Parameters whose names may be reported; values never are, and other names could tell who the rider is. */
const reported = new Set([
  'appMode',
  'bookingBranchId',
  'code',
  'groupId',
  'openBusiness',
  'pending',
  'ref',
  'requestId',
  'rideType',
  'state',
  'success',
  'vehicleCode',
  'vehicleId',
]);

export const getDeepLinkParamKeys = (parameters: LinkParameters) =>
  Object.keys(parameters).filter((name) => reported.has(name));

let pending: LinkEvent[] = [];
const isUndecided = () => ConsentService.isEnabled() && !ConsentService.isResolved();
const track = (event: LinkEvent) => analytics.track(AnalyticsEvent.DeepLinkOpened, { ...event });

/**
 * Reports that a link opened the app. It often comes before the rider has been asked for consent, and then
 * waits for the answer.
 */
export function trackDeepLinkOpened({ path, outcome, parameters }: LinkPlan, source: LinkSource) {
  const event = { path, source, outcome, paramKeys: getDeepLinkParamKeys(parameters) };
  if (isUndecided()) pending.push(event);
  else track(event);
}

export function flushPendingDeepLinkEvents() {
  if (isUndecided()) return;
  const events = pending;
  pending = [];
  if (ConsentService.isAllowed('amplitude')) events.forEach(track);
}
