import { type ComponentType, useEffect, useRef } from 'react';
import { HeaderTitle } from '#/components/legacy/header';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { type CustomerEdit, editCustomerWithoutRedirection } from '#/foundation/actions/auth';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { BirthdateEditor } from './editors/birthdate';
import { CountryEditor } from './editors/country';
import type { EditorProps } from './editors/frame';
import { NameEditor } from './editors/name';
import { NewsletterEditor } from './editors/newsletter';
import { PhoneEditor } from './editors/phone';
import { TextEditor } from './editors/text';
import type { CustomerFieldName } from './fields';

declare module '#/foundation/navigation' {
  interface RouteParams {
    ProfileEditField: { field: string; header: string; required: boolean };
  }
}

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
  const dispatch = useAppDispatch();
  const isSaved = useRef(false);
  const Editor = Object.hasOwn(editors, field) ? editors[field as CustomerFieldName] : undefined;

  useEffect(() => {
    if (!Editor) navigation.goBack();
  }, [Editor, navigation]);

  const save = (changes: CustomerEdit) => {
    if (isSaved.current) return;
    isSaved.current = true;
    // The screen closes before the request goes out: the profile is where the rider waits for the answer, and
    // hears when it didn't work.
    navigation.goBack();
    dispatch(editCustomerWithoutRedirection(changes));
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
