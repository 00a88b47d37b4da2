import { crashReports } from '#/platform/crash-reports';

const reported = new Set<string>();

/** Reports a fault in what the operator sends. It comes again with every answer, and needs no second report. */
export function reportOnce(fault: string) {
  if (reported.has(fault)) return;
  reported.add(fault);
  crashReports.message(fault, {});
}
