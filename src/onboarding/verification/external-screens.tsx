/*
 * Leads the rider from a start screen to a partner's page and, after a pass, on to the map. A flag
 * in the store decides whether that page opens outside or in a web view within the screen. The
 * outside page gives no result here, so the customer's data is looked at once the rider is back.
 * The embedded page sends messages: 'success' saves the pass, 'done' reloads the customer and
 * leaves. `ExternalVerification` stands around both and leaves as soon as the store says that the
 * rider is verified.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectCustomer } from '#/backend/auth/selectors';
import {
  editCustomerFail,
  editCustomerSuccess,
  editCustomerWithoutRedirection,
  redirection,
} from '#/foundation/actions/auth';
import { explainFailure } from '#/foundation/failure/error-alert';
import { AppStack, useAppNavigation } from '#/foundation/navigation';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { usePromisifyAction } from '#/foundation/workflow/await-action';
import { type PageMessage, WebView } from '#/platform/web-view';
import {
  getSignedRider,
  loadCustomer,
  ownMark,
  providerAddress,
  visitProvider,
} from '../steps/provider-page';
import {
  selectIsVerificationUserDataSharingEnabled,
  selectIsVerified,
  selectUseInAppBrowser,
  selectVerificationUrl,
} from './external';
import { Progress } from './progress';
import { StartScreen, verificationHeader } from './start-screen';

/**
 * The screens of a check of the operator's own choosing, such as a test of the traffic rules, on a page of another
 * company.
 */
export const CustomExternalVerificationNavigator = () => (
  <AppStack.Navigator
    screenOptions={verificationHeader('customExternalVerification.startScreen.headerTitle')}
  >
    <AppStack.Screen name="VerificationStartScreen" component={ExternalStart} />
    <AppStack.Screen name="VerificationScreen" component={ExternalVerification} />
  </AppStack.Navigator>
);

function ExternalStart() {
  const navigation = useAppNavigation();
  return (
    <StartScreen
      heading={strings('customExternalVerification.startScreen.description.heading')}
      body={strings('customExternalVerification.startScreen.description.body')}
      button={strings('customExternalVerification.startScreen.startTest')}
      onStart={() => navigation.navigate('VerificationScreen')}
    />
  );
}

function ExternalVerification() {
  const navigation = useAppNavigation();
  const isOutside = useAppSelector(selectUseInAppBrowser);
  const isVerified = useAppSelector(selectIsVerified);
  const dispatch = useAppDispatch();
  // This also runs at the first drawing, so a rider who is verified already is sent on at once.
  useEffect(() => {
    if (!isVerified) return;
    navigation.navigate('Map');
    // It may have been the last step of the sign-up.
    dispatch(redirection());
  }, [isVerified, navigation, dispatch]);
  return isOutside ? <OutsidePage /> : <EmbeddedPage />;
}

/** Waits until the rider is back from the page, which tells its result to the operator alone. */
function OutsidePage() {
  const navigation = useAppNavigation();
  const url = useAppSelector(selectVerificationUrl);
  useEffect(() => {
    const visit = async () => {
      await visitProvider(url, navigation.isFocused);
      // The rider may have left during the visit, or the effect above may have led to the map.
      // Going back then would close some other screen.
      if (!navigation.isFocused()) return;
      // Read from the store now, since a value from the drawing that started this effect would be
      // older than the visit.
      if (selectCustomer(getState()).customExternalVerificationState === 'VERIFIED')
        navigation.navigate('Map');
      else navigation.goBack();
    };
    // The empty dependency list keeps a later change of the address from starting a second visit.
    visit();
  }, []);
  return <Progress />;
}

interface Page {
  url: string;
  headers?: Record<string, string>;
}

function EmbeddedPage() {
  const navigation = useAppNavigation();
  const url = useAppSelector(selectVerificationUrl);
  const isToldRider = useAppSelector(selectIsVerificationUserDataSharingEnabled);
  // Stays unset until the address and headers are ready, so the web view doesn't load without
  // them.
  const [page, setPage] = useState<Page>();
  // Covers both waits, for the address and for the page itself, until the first load ends.
  const [isLoading, setLoading] = useState(true);
  // A ref, since it has to hold at once: two messages can arrive before the next drawing.
  const isSaving = useRef(false);
  const save = usePromisifyAction({
    action: editCustomerWithoutRedirection,
    success: editCustomerSuccess,
    fail: editCustomerFail,
  });

  useEffect(() => {
    // The rider is named either by signed headers or by a mark that goes into the address, not by
    // both.
    const load = async (): Promise<Page> =>
      isToldRider
        ? { url: providerAddress(url), headers: await getSignedRider() }
        : { url: providerAddress(url, await ownMark()) };
    // The second argument of `then` takes failures of `load`. Without a page there is nothing to
    // show, so the screen closes, unless the rider has left it already.
    load().then(setPage, (error) => {
      explainFailure(error);
      if (navigation.isFocused()) navigation.goBack();
    });
  }, []);

  const pass = async () => {
    if (isSaving.current) return;
    // Set before the wait: of two quick 'success' messages, the second finds true and returns. It
    // stays true after a successful save.
    isSaving.current = true;
    // This screen closes once the result is saved. Until then the page may tell it again.
    await save({ customExternalVerificationState: 'VERIFIED' }).catch(() => {
      // After a failed save, the next 'success' from the page may try again.
      isSaving.current = false;
    });
  };
  const finish = async () => {
    // A failed reload is merely logged and doesn't keep the rider here.
    await loadCustomer().catch((error) => console.warn('Failed to refresh customer data:', error));
    if (navigation.isFocused()) navigation.navigate('Map');
  };
  // Any other value, including the undefined of an unreadable message, changes nothing.
  const receive = (result: unknown) => {
    if (result === 'success') pass();
    if (result === 'done') finish();
  };
  return (
    <View style={styles.screen}>
      {page && (
        <WebView
          {...page}
          onLoadEnd={() => setLoading(false)}
          onMessage={(message) => receive(readResult(message, page.url))}
          style={styles.screen}
        />
      )}
      {isLoading && <Progress />}
    </View>
  );
}

/**
 * The result that a page tells. Only the operator's own page may say that the rider has passed, not one that it
 * led to.
 */
function readResult({ data, origin }: PageMessage, address: string): unknown {
  // An origin is scheme, host and port, so the operator's page may change its path and still be
  // heard.
  if (origin !== new URL(address).origin) return undefined;
  try {
    // The text "null" is valid JSON, hence the `?.`. Text that isn't JSON throws and is logged
    // below.
    return JSON.parse(data)?.verificationResult;
  } catch (error) {
    console.warn('Invalid message from WebView:', error);
    return undefined;
  }
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
