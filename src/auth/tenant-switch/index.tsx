import { Env } from '#/foundation/device/env';
import { SwitchTenantCodeBottomSheet } from './code-sheet';
import { SwitchTenantListBottomSheet } from './list-sheet';
import { useSwitchTenant } from './switch-tenant';

interface SwitchTenantBottomSheetProps {
  isOpen: boolean;
  /** The sheet is gone, by whatever way. */
  onClose(): void;
}

/** Riders enter a code. Whoever tests the app may also pick an operator from a list. */
export function SwitchTenantBottomSheet({ isOpen, onClose }: SwitchTenantBottomSheetProps) {
  const switching = useSwitchTenant();
  if (!isOpen) return null;
  const Sheet = Env.PRODUCTION ? SwitchTenantCodeBottomSheet : SwitchTenantListBottomSheet;
  return <Sheet {...switching} onClose={onClose} />;
}
