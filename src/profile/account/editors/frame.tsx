import type { ReactNode } from 'react';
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

export const EditorFrame = ({ canSave, onSave, children }: FrameProps) => (
  <FormFrame button={strings('Profile.save')} isReady={canSave} onPress={onSave}>
    {children}
  </FormFrame>
);
