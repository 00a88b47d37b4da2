/*
 * Picks an editor by the route's `field` and gives it a `save` function that sends the changes and
 * then closes the screen. A failed save leaves the screen open with the editor still mounted, so
 * its state survives for another try.
 */
import { type ComponentType, useEffect, useRef } from 'react';
import { HeaderTitle } from '#/components/legacy/header';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import {
  type CustomerEdit,
  editCustomerFail,
  editCustomerSuccess,
  editCustomerWithoutRedirection,
} from '#/foundation/actions/auth';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { BirthdateEditor } from './editors/birthdate';
import { CountryEditor } from './editors/country';
import type { EditorProps } from './editors/frame';
import { NameEditor } from './editors/name';
import { NewsletterEditor } from './editors/newsletter';
import { PhoneEditor } from './editors/phone';
import { TextEditor } from './editors/text';
import type { CustomerFieldName } from './fields';

declare module '#/foundation/navigation' {
  // `field` is a plain string here, so the type doesn't keep a caller from passing a name that has
  // no editor.
  interface RouteParams {
    ProfileEditField: { field: string; header: string; required: boolean };
  }
}

/**
 * A field without an entry can't be edited: its screen shows nothing and goes back.
 */
const editors: { [field in CustomerFieldName]?: ComponentType<EditorProps> } = {
  fullName: NameEditor,
  email: TextEditor,
  birthdate: BirthdateEditor,
  phone: PhoneEditor,
  city: TextEditor,
  country: CountryEditor,
  postcode: TextEditor,
  street: TextEditor,
  houseNumber: TextEditor,
  addressAddition: TextEditor,
  newsletterOptions: NewsletterEditor,
};

/** The screen that changes one thing of the profile. */
export function ProfileEditField() {
  const { field, header, required } = useRoute('ProfileEditField').params;
  const navigation = useAppNavigation();
  const send = usePromisifyAction({
    action: editCustomerWithoutRedirection,
    success: editCustomerSuccess,
    fail: editCustomerFail,
  });
  // A ref changes at once, without waiting for a render, so a second press right after the first
  // is dropped. It stays set after a success and is released just on failure.
  const isSaving = useRef(false);
  // The check for an own key keeps inherited names such as "toString" from being taken for an
  // editor.
  const Editor = Object.hasOwn(editors, field) ? editors[field as CustomerFieldName] : undefined;

  useEffect(() => {
    if (!Editor) navigation.goBack();
  }, [Editor, navigation]);

  const save = async (changes: CustomerEdit) => {
    if (isSaving.current) return;
    isSaving.current = true;
    try {
      await send(changes);
      // The rider may have left while the answer was under way; going back then would close some
      // other screen.
      if (navigation.isFocused()) navigation.goBack();
    } catch {
      // The rider has been told why, and finds here what they typed.
      isSaving.current = false;
    }
  };
  return Editor ? <Editor field={field} label={header} required={required} onSave={save} /> : null;
}

export const profileEditFieldNavigationOptions = ({
  navigation,
  route,
}: ScreenProps<{ header?: string }>) => ({
  ...screenHeader({ close: { onPress: () => navigation.goBack() } }),
  headerTitle: () => <HeaderTitle>{route.params?.header}</HeaderTitle>,
  gestureEnabled: false,
});
