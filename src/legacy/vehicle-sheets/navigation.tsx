import { type PropsWithChildren, useMemo } from 'react';
import { type RentalTutorial, useChangeDialogs } from '#/map/dialogs/host';
import { SheetNavigationContext, useSheetNavigation } from '#/map/sheets';

/**
 * Lets the older sheets use the logic of the newer ones, which opens the sheet that comes next. The older tutorial
 * is a dialog, and the older sheets of a hold or a ride come by themselves.
 */
export function OlderSheetNavigation({ children }: PropsWithChildren) {
  const sheets = useSheetNavigation();
  const change = useChangeDialogs();
  const navigation = useMemo(() => {
    const open = (name: string, params?: unknown) => {
      if (name === 'RewardInfo') sheets.navigate(name);
      if (name === 'RentalTutorial') change({ rentalTutorial: params as RentalTutorial });
    };
    return { ...sheets, navigate: open, push: open, replace: open };
  }, [sheets, change]);
  return <SheetNavigationContext value={navigation}>{children}</SheetNavigationContext>;
}
