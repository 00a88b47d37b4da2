import { Env } from '#/foundation/device/env';
import { SwitchTenantCodeBottomSheet } from './code-sheet';
import { SwitchTenantListBottomSheet } from './list-sheet';
import { useSwitchTenant } from './switch-tenant';

interface SwitchTenantBottomSheetProps {
  isOpen: boolean;
  /** Called when the sheet is gone, by whatever way. */
  onClose(): void;
}

/**
 * Lets riders move to another operator by its code. In a build for testing they may also pick one from a
 * list.
 */
export function SwitchTenantBottomSheet({ isOpen, onClose }: SwitchTenantBottomSheetProps) {
  const switching = useSwitchTenant();
  if (!isOpen) return null;
  const Sheet = Env.PRODUCTION ? SwitchTenantCodeBottomSheet : SwitchTenantListBottomSheet;
  return <Sheet {...switching} onClose={onClose} />;
}
