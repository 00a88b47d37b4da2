import { useEffect } from 'react';
import { NavigationService } from '#/foundation/navigation';
import { getState } from '#/foundation/store';
import { PreRentalDamageReportAction, resolvePreRentalDamageReportResume } from '#/rental/pre-rental-damage';
import {
  selectAllRentals,
  selectIsPreRentalDamageReportOpen,
  selectPreRentalDamageReportPendingRentalId,
} from '#/rental/selectors';

/** Opens a damage report again, at the next start of the app, that the rider left unfinished. */
export function usePreRentalDamageReportReopen() {
  useEffect(() => {
    // The stack that the report belongs to is still being drawn.
    NavigationService.whenReady().then(() => {
      const state = getState();
      if (selectIsPreRentalDamageReportOpen(state)) return;
      const { action, ...ride } = resolvePreRentalDamageReportResume({
        pendingRentalId: selectPreRentalDamageReportPendingRentalId(state),
        allRentals: selectAllRentals(state),
      });
      if (action === PreRentalDamageReportAction.REOPEN) {
        NavigationService.navigate('DamageReport', { mode: 'preRental', ...ride });
      }
    });
  }, []);
}
