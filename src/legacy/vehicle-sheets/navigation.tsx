import { type PropsWithChildren, useMemo } from 'react';
import { type RentalTutorial, useChangeDialogs } from '#/map/dialogs/host';
import { SheetNavigationContext, useSheetNavigation } from '#/map/sheets';

/**
 * Both generations of sheets run on the same logic, which opens the sheet that comes next. Of these the older
 * generation has a dialog for the tutorial; that of a hold or a ride comes by itself.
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
