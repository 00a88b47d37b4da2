/*
 * Uploads the photo named in the route's parameters as soon as the screen opens, and shows a
 * spinner, an error with a retry, or a confirmation. The state decides what is drawn, while a ref
 * holds the running attempt, so that the clean-up can wait for it.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { sendChange } from '#/backend/changes';
import { editCustomerApi } from '#/backend/endpoints';
import { storeFile } from '#/backend/files';
import { ActionScreen } from '#/components/layouts';
import { ActivityIndicator } from '#/components/themed';
import { useBackButton } from '#/components/use-back-button';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { strings } from '#/foundation/texts/translations';
import { deleteFile } from '#/platform/files';

declare module '#/foundation/navigation' {
  interface RouteParams {
    MembershipCardUploadStatusScreen: { photoUri: string };
  }
}

/**
 * The file has to be stored first, because the customer's record refers to it by the id that this
 * gives. The id isn't kept, so a retry starts again with storing.
 */
async function uploadAndPatch(uri: string) {
  const { id } = await storeFile({ photoName: 'MEMBERSHIP_CARD', type: 'image/jpeg', uri, private: true });
  const changes = { fileIds: [id] };
  await sendChange({
    subject: 'membership card',
    wish: changes,
    send: (options) => editCustomerApi(changes, options),
    // The screen says it.
    tell: () => {},
  });
}

/** Sends the photo, and keeps it only until it has arrived or the rider gives up. */
export function MembershipCardUploadStatusScreen() {
  const { photoUri } = useRoute('MembershipCardUploadStatusScreen').params;
  const navigation = useAppNavigation();
  const [state, setState] = useState<'sending' | 'failed' | 'sent'>('sending');
  // A ref and not state: a change needs no new drawing, and the clean-up must see the latest
  // attempt, not the one from its own render.
  const sending = useRef<Promise<void>>(undefined);

  const send = async () => {
    setState('sending');
    try {
      await uploadAndPatch(photoUri);
      setState('sent');
      // The card has arrived by now. Without its own catch, a failed deletion would end up below
      // and show the error screen.
      await deleteFile(photoUri).catch(() => {});
    } catch (error) {
      console.warn('Error uploading membership card', error);
      setState('failed');
    }
  };
  const start = () => {
    sending.current = send();
  };
  useEffect(() => {
    start();
    return () => {
      // Waits until the attempt has settled, as the upload may still be reading the file. This
      // also removes a photo that failed and was kept for a retry. After a success it may be gone
      // already, so errors are ignored.
      sending.current?.finally(() => deleteFile(photoUri).catch(() => {}));
    };
  }, [photoUri]);
  // The back button leaves both screens: the photo on the one beneath may be gone already.
  useBackButton(() => navigation.getParent()?.goBack());

  if (state === 'sending') {
    return (
      <View style={styles.waiting}>
        <ActivityIndicator size="large" />
      </View>
    );
  }
  return state === 'failed' ? (
    <ActionScreen
      variant="error"
      icon="alert-triangle"
      title={strings('membershipCard.uploadErrorScreen.title')}
      description={strings('membershipCard.uploadErrorScreen.description')}
      primaryButtonLabel={strings('membershipCard.uploadErrorScreen.actionButton')}
      onPrimaryAction={start}
    />
  ) : (
    <ActionScreen
      icon="check"
      title={strings('membershipCard.uploadStatusScreen.title')}
      description={strings('membershipCard.uploadStatusScreen.description')}
      primaryButtonLabel={strings('membershipCard.uploadStatusScreen.startUploadButton')}
      onPrimaryAction={() => navigation.navigate('Map')}
    />
  );
}

const styles = StyleSheet.create({ waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
