/*
 * Gives the editors a common form with a save button, which is ready while `canSave` holds and no
 * save is marked as running.
 */
import type { ReactNode } from 'react';
import { useMovingOn } from '#/components/moving-on';
import type { CustomerEdit } from '#/foundation/actions/auth';
import { strings } from '#/foundation/texts/translations';
import { FormFrame } from '../../form-frame';

export interface EditorProps {
  field: string;
  /** The field's name, as the profile shows it. */
  label: string;
  required: boolean;
  onSave(changes: CustomerEdit): void;
}

interface FrameProps {
  canSave: boolean;
  onSave(): void;
  children: ReactNode;
}

export function EditorFrame({ canSave, onSave, children }: FrameProps) {
  const [isSaving, begin] = useMovingOn();
  // The button is marked busy before the save starts. `onSave` returns nothing, so the frame
  // itself learns neither its end nor its outcome.
  const press = () => {
    begin();
    onSave();
  };
  return (
    <FormFrame
      button={strings('Profile.save')}
      isReady={canSave && !isSaving}
      isBusy={isSaving}
      onPress={press}
    >
      {children}
    </FormFrame>
  );
}
