import { wasExplained } from '#/foundation/failure/error-alert';

/** Whether the rider has read already why a vehicle didn't start. */
export const classifyGroupStartError = (error: unknown): { kind: 'shownElsewhere' | 'notShown' } => ({
  kind: wasExplained(error) ? 'shownElsewhere' : 'notShown',
});
