/*
 * Shows two web pages of the operator inside the app, each with header options that give it a
 * control to close it. The FAQ finds its address in the support settings of the store, while the
 * feedback page takes it from the translated texts.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { selectSupportMethods } from '#/backend/auth/selectors';
import { ScreenSafeArea } from '#/components/legacy';
import { CloseControl, HeaderTitle } from '#/components/legacy/header';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { PageView } from '#/components/page-view';
import { useBackButton } from '#/components/use-back-button';
import { AppsFlyerService } from '#/foundation/analytics/attribution';
import { AppsFlyerEventNames } from '#/foundation/analytics/events';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';

/** The operator's answers to what riders often ask. */
export function FAQ() {
  const { faqUrl } = useAppSelector(selectSupportMethods);
  const navigation = useAppNavigation();
  // The empty list makes this run once for each mount, so drawing the page again, say after new
  // settings, doesn't count as another opening.
  useEffect(() => {
    AppsFlyerService.logEvent(AppsFlyerEventNames.HELP_CENTER_OPEN);
  }, []);
  useBackButton(() => navigation.goBack());
  return (
    <SafeAreaView edges={['bottom']} style={styles.whole}>
      <PageView url={faqUrl} />
    </SafeAreaView>
  );
}

export const FAQNavigationOptions = ({ navigation }: ScreenProps) => ({
  headerTitle: () => <HeaderTitle>{strings('FAQ.headerTitle')}</HeaderTitle>,
  headerRight: () => <CloseControl onPress={() => navigation.goBack()} />,
});

/** The page that tells how the operator can be reached. Each language may have its own. */
export const Feedback = () => (
  <ScreenSafeArea style={styles.whole}>
    <PageView url={`${strings('Feedback.link')}?firstName=&lastName=&email=`} />
  </ScreenSafeArea>
);

/**
 * With the gesture off, a sideways drag on the page doesn't leave it by accident; the close
 * control in the header does.
 */
export const feedbackNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'Feedback.headerTitle', close: { onPress: () => navigation.goBack() } }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({ whole: { flex: 1 } });
