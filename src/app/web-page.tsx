import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CloseControl, HeaderTitle } from '#/components/legacy/header';
import { PageView } from '#/components/page-view';
import { now } from '#/foundation/dates/clock';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import type { AppNavigation, RouteOf } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { getSignedRider } from '#/onboarding/steps/provider-page';
import { deleteFile, downloadFile } from '#/platform/files';
import { share } from '#/platform/share';
import { getActiveRental } from '#/rental/actions';

declare module '#/foundation/navigation' {
  interface RouteParams {
    WebViewFrame: { url: string; headerTitle?: string; enableUserDataSharing?: boolean };
  }
}

type PageRoute = RouteOf<'WebViewFrame'>;

const testIDs = createTestIDFactory('web-view-frame', { screen: 'screen', close: 'close-button' });

export const webViewFrameNavigationOptions = (props: { navigation: AppNavigation; route: PageRoute }) => ({
  headerTitle: () => <HeaderTitle>{props.route.params.headerTitle}</HeaderTitle>,
  headerRight: () => <CloseControl onPress={() => props.navigation.goBack()} testID={testIDs.close} />,
});

/** A page of the operator inside the app; where the operator asks for it, the page learns who the rider is. */
export function WebViewFrame({ route }: { route: PageRoute }) {
  const { url, enableUserDataSharing } = route.params;
  const dispatch = useAppDispatch();
  const [page, setPage] = useState<{ url: string; headers?: Record<string, string> }>();

  useEffect(() => {
    let isWanted = true;
    const load = async () => {
      const headers = enableUserDataSharing ? await getSignedRider() : undefined;
      if (isWanted) setPage({ url, headers });
    };
    load();
    return () => {
      isWanted = false;
      // The ride is loaded anew: pages of the operator can change it.
      dispatch(getActiveRental());
    };
  }, [url, enableUserDataSharing, dispatch]);

  return (
    <View style={styles.screen} testID={testIDs.screen}>
      <PageView {...page} onDownload={(file) => page && saveAndShare(file, page)} />
    </View>
  );
}

const originOf = (url: string) => /^\w+:\/\/[^/?#]+/.exec(url)?.[0].toLowerCase();

/** The ending of a file's address, before its query. */
export const extensionOf = (url: string) => /\.(\w+)$/.exec(url.split('?')[0])?.[1] ?? 'pdf';

export async function saveAndShare(url: string, page: { url: string; headers?: Record<string, string> }) {
  try {
    // Headers with the rider's data go to the page's own host, not to every host that it links to.
    const headers = originOf(url) === originOf(page.url) ? page.headers : undefined;
    const { uri, status } = await downloadFile(url, `${now()}.${extensionOf(url)}`, headers);
    if (status < 200 || status > 299) {
      await deleteFile(uri);
      throw new Error(`The file was answered with ${status}`);
    }
    await share({ url: uri }).catch(() => {});
  } catch {
    showErrorAlert();
  }
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
