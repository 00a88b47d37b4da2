import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { ScreenSafeArea, Spinner } from '#/components/legacy';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { BUY_PACKAGE_ROUTE } from '#/foundation/constants';
import { Env } from '#/foundation/device/env';
import { NavigationService, type RouteOf, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { getUrlParams } from '#/foundation/urls';
import { WebView } from '#/platform/web-view';
import { closePaymentPage, leftBank } from '../actions';
import { endOfVisit } from './return';

declare module '#/foundation/navigation' {
  interface RouteParams {
    PaymentWebView: { uri: string };
    IdealWebView: { uri: string };
  }
}

/** What the page says on its way back to the app; null while it is on its way elsewhere. */
export function readReturn(address?: string) {
  if (!address?.startsWith(Env.DEEP_LINK_URL + BUY_PACKAGE_ROUTE)) return null;
  const { success, pending } = getUrlParams(address, 'true');
  return { success, pending };
}

/** A provider's page that takes the money for a package. The wallet says how it ended. */
export function PaymentWebView({ route }: { route: RouteOf<'PaymentWebView'> }) {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const [isLoading, setIsLoading] = useState(true);

  useBackButton(() => navigation.goBack());
  useEffect(() => () => void dispatch(closePaymentPage()), []);

  const mayGo = (address: string) => {
    const end = readReturn(address);
    if (!end) return true;
    dispatch(leftBank(endOfVisit(end)));
    // The way leads over the map, which closes a wallet further down: that one would show what it knew before.
    NavigationService.navigate('Map');
    setTimeout(() => NavigationService.navigate('Payment', { ...end, handlePackageBuy: true }), 1);
    return false;
  };
  return (
    <ScreenSafeArea style={styles.screen}>
      <WebView
        url={route.params.uri}
        onNavigate={mayGo}
        onLoadEnd={() => setIsLoading(false)}
        style={styles.screen}
      />
      {isLoading && <Spinner size={30} style={styles.progress} />}
    </ScreenSafeArea>
  );
}

export const paymentWebViewNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ close: { onPress: () => navigation.navigate('Map') } });

export const IdealWebView = ({ route }: { route: RouteOf<'IdealWebView'> }) => (
  <WebView url={route.params.uri} style={styles.screen} />
);

export const idealWebViewNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ title: 'Privacy.headerTitle', back: { onPress: () => navigation.goBack() } });

const styles = StyleSheet.create({
  screen: { flex: 1 },
  progress: { position: 'absolute', top: '45%', alignSelf: 'center' },
});
