import { DrawerActions } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectCustomer, selectNavigation } from '#/backend/auth/selectors';
import { stylesHeadings } from '#/components/forms';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, NavigationItem, Text, Title } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { checkCameraPermission, getCustomer } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { captureException } from '#/foundation/crash-reports';
import { useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { pickImage } from '#/platform/camera';
import { identityChecks } from '#/platform/identity-checks';
import { useCheckCameraPermissions } from '../camera-permission';
import { OnboardingTestID } from '../test-ids';
import { explainBrokenOff } from './broken-off';
import { type Standing, standingOfLicence, standingOfPapers } from './licence';
import { type OnfidoOutcome, OnfidoVerificationSDK } from './onfido';
import { Progress } from './progress';
import {
  forgetSentPapers,
  initVerification,
  type Paper,
  selectHasSubmittedDrivingLicenseVerification,
  setHasSubmittedDrivingLicenseVerification,
  uploadFile,
} from './state';

declare module '#/foundation/navigation' {
  interface RouteParams {
    /** `onboarding`: the rider is on the way from the sign-up to the first ride. */
    DrivingLicense: { onboarding?: boolean } | undefined;
  }
}

const STEP = 'verification_license';

/** The screen where riders prove that they may drive: to a provider, to the operator's own people, or to both. */
export function DrivingLicense() {
  const { track } = useAnalytics();
  const onboarding = Boolean(useRoute('DrivingLicense').params?.onboarding);
  useEffect(() => {
    if (onboarding) track(AnalyticsEvent.SignupStepViewed, { step: STEP });
  }, []);
  return (
    <View
      style={[styles.screen, { backgroundColor: Colors.colors.BACKGROUND }]}
      testID={OnboardingTestID.verificationStep}
    >
      <DrivingLicenseForm onboarding={onboarding} />
    </View>
  );
}

function DrivingLicenseForm({ onboarding }: { onboarding: boolean }) {
  const dispatch = useAppDispatch();
  const { bottom } = useSafeAreaInsets();
  const { manualVerification, manualDrivingLicenseVerification } = useAppSelector(selectNavigation);
  const { inProgress, response } = useAppSelector(({ verification }) => verification.verificationMethod);
  const { standing, runsOnfido, start, finishOnfido } = useProvider(onboarding);

  useEffect(() => {
    dispatch(getCustomer());
  }, [dispatch]);

  const hasProvider = response?.type === 'VERIFF_SDK' || response?.type === 'ONFIDO_SDK';
  if (inProgress) return <Progress />;
  if (runsOnfido) return <OnfidoVerificationSDK {...response?.data} onFinished={finishOnfido} />;
  if (!hasProvider && !manualVerification && !manualDrivingLicenseVerification) return <NoProvider />;
  return (
    <ScrollView contentContainerStyle={[styles.content, { paddingBottom: 24 + bottom }]}>
      {hasProvider && (
        <Section
          headline={strings('DrivingLicense.drivingLicense')}
          text={strings(providerTexts[standing])}
          row={strings('DrivingLicense.addDrivingLicense')}
          icon="driving-license"
          standing={standing}
          onPress={start}
        />
      )}
      {manualVerification && (
        <>
          <PaperSection paper="address" onboarding={onboarding} />
          <PaperSection paper="riderId" onboarding={onboarding} />
        </>
      )}
      {manualDrivingLicenseVerification && <PaperSection paper="licence" onboarding={onboarding} />}
    </ScrollView>
  );
}

/** Tells that the provider couldn't be reached, where nobody else looks at papers. */
function NoProvider() {
  const dispatch = useAppDispatch();
  return (
    <View style={styles.failure}>
      <Text style={[styles.failureText, { color: ink() }]}>{strings('Alert.somethingWentWrong')}</Text>
      <ButtonSubmit text={strings('Bookings.filters.retry')} call={() => dispatch(initVerification())} />
    </View>
  );
}

const providerTexts = {
  open: 'DrivingLicense.drivingLicenseInfo',
  retry: 'Profile.drivingLicenseRetryDescription',
  processing: 'Profile.drivingLicenseProcessingDescription',
  verified: 'DrivingLicense.drivingLicenseInfo',
} as const;

/** The provider that the operator has chosen for this rider, and how the licence stands with it. */
function useProvider(onboarding: boolean) {
  const { track } = useAnalytics();
  const dispatch = useAppDispatch();
  const checkCameraPermissions = useCheckCameraPermissions();
  const { response } = useAppSelector(({ verification }) => verification.verificationMethod);
  const hasSubmitted = useAppSelector(selectHasSubmittedDrivingLicenseVerification);
  const state = standingOfLicence(useAppSelector(selectCustomer).licenseVerificationState);
  const standing = hasSubmitted && state !== 'verified' ? 'processing' : state;
  const [runsOnfido, setRunsOnfido] = useState(false);

  // These run before anything is drawn, or the screen would begin as if the start had failed.
  useLayoutEffect(() => {
    dispatch(forgetSentPapers());
    dispatch(initVerification());
  }, [dispatch]);
  // Each start serves one attempt: who is asked for new papers needs another. The provider may report before it lets
  // go of the rider, whose attempt goes on all the same.
  const canStart = standing === 'open' || standing === 'retry';
  const isSpent = useRef(false);
  useLayoutEffect(() => {
    isSpent.current ||= !canStart;
    if (!isSpent.current || !canStart || runsOnfido) return;
    isSpent.current = false;
    dispatch(initVerification());
  }, [canStart, runsOnfido, dispatch]);

  const trackVerificationSubmitted = (provider: 'onfido' | 'veriff') => {
    track(AnalyticsEvent.VerificationSubmitted, { verificationType: 'license', provider });
    if (onboarding) track(AnalyticsEvent.SignupStepCompleted, { step: STEP, skipped: false });
  };

  const startOnfido = () =>
    checkCameraPermissions({ returnToPreviousScreen: true }).then(
      () => setRunsOnfido(true),
      (reason) => {
        if (reason) captureException(reason, null, { title: 'CameraPermissionCheckError' });
      },
    );
  const finishOnfido = (outcome?: OnfidoOutcome) => {
    setRunsOnfido(false);
    if (outcome?.code === 'ERROR') explainBrokenOff(outcome.error);
    if (outcome) return;
    trackVerificationSubmitted('onfido');
    dispatch(getCustomer());
    dispatch(setHasSubmittedDrivingLicenseVerification(true));
  };

  const startVeriff = async (url?: string, token?: string) => {
    const { PRIMARY, ACTIVE } = Colors.colors;
    try {
      const outcome = await identityChecks.veriff({
        ...(url ? { sessionUrl: url } : { sessionToken: token }),
        branding: { primary: PRIMARY, secondary: ACTIVE },
      });
      if (outcome !== 'completed') return;
      trackVerificationSubmitted('veriff');
      dispatch(getCustomer());
    } catch (error) {
      explainBrokenOff(error);
    }
  };

  const start = () => {
    if (response?.type === 'ONFIDO_SDK') startOnfido();
    if (response?.type === 'VERIFF_SDK') startVeriff(response.data?.url, response.data?.token);
  };
  return { standing, runsOnfido, start, finishOnfido };
}

const papers = {
  address: {
    photoName: 'ADDRESS',
    headline: 'DrivingLicense.uploadProofOfAddress',
    text: 'DrivingLicense.uploadAgainDrivingLicense',
    row: 'DrivingLicense.proofOfAddress',
    icon: 'map-pin',
  },
  riderId: {
    photoName: 'LICENCE',
    headline: 'DrivingLicense.tavrinoTitle',
    text: 'DrivingLicense.uploadTavrinoImage',
    row: 'DrivingLicense.tavrinoProfilePage',
    icon: 'tavrino',
  },
  licence: {
    photoName: 'LICENCE',
    headline: 'DrivingLicense.uploadProofOfLicense',
    text: 'DrivingLicense.manualDrivingLicenseCheck',
    row: 'DrivingLicense.proofOfLicense',
    icon: 'driving-license',
  },
} as const;

/**
 * The part of the screen that takes one photo for the operator's own people. The licence itself is photographed
 * now, other papers may be on the phone.
 */
function PaperSection({ paper, onboarding }: { paper: Paper; onboarding: boolean }) {
  const dispatch = useAppDispatch();
  const sent = useAppSelector(({ verification }) => verification.papers[paper]);
  const state = standingOfPapers(useAppSelector(selectCustomer).manualVerificationState);
  const { photoName, headline, text, row, icon } = papers[paper];

  const choosePhoto = async () => {
    const photo = await pickImage();
    if (!photo) return;
    const { uri, type = 'image/jpeg' } = photo;
    dispatch(uploadFile({ paper, photoName, type, uri, onboarding }));
  };
  const openCamera = () =>
    dispatch(checkCameraPermission({ routeName: 'UploadPhoto', returnToPreviousScreen: true }));

  return (
    <Section
      headline={strings(headline)}
      text={strings(state === 'processing' ? 'DrivingLicense.thanksForUpload' : text)}
      row={strings(row)}
      icon={icon}
      standing={sent === 'sent' ? 'verified' : state}
      isSending={sent === 'sending'}
      onPress={paper === 'licence' ? openCamera : choosePhoto}
    />
  );
}

interface SectionProps {
  headline: string;
  text: string;
  row: string;
  icon: string;
  standing: Standing;
  isSending?: boolean;
  onPress(): void;
}

function Section({ headline, text, row, icon, standing, isSending, onPress }: SectionProps) {
  const { HeadingTwo, paragraph } = stylesHeadings(Colors.colors);
  const forward = isRtlSet() ? 'left-arrow' : 'right-arrow';
  const marks = { open: forward, retry: forward, processing: 'clock', verified: 'check' };
  return (
    <View style={styles.section}>
      <Title accessibilityRole="header" style={HeadingTwo}>
        {headline}
      </Title>
      <Text style={paragraph}>{text}</Text>
      <NavigationItem
        colors={Colors.colors}
        title={row}
        rightIcon={marks[standing]}
        inProgress={isSending}
        disabled={standing === 'processing' || standing === 'verified'}
        onPress={onPress}
        containerStyles={[styles.row, { borderColor: Colors.colors.GRAY_400 }]}
      >
        <Icon name={icon} size={24} color={ink()} />
      </NavigationItem>
    </View>
  );
}

export const drivingLicenseNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'DrivingLicense.verification',
    close: {
      testID: OnboardingTestID.closeButton,
      onPress() {
        navigation.navigate('Map');
        navigation.dispatch(DrawerActions.openDrawer());
      },
    },
  }),
  headerBackVisible: false,
});

const styles = StyleSheet.create({
  screen: { flex: 1 },
  content: { gap: 32, paddingHorizontal: 30, paddingTop: 12 },
  section: { gap: 8 },
  failure: { flex: 1, justifyContent: 'center', gap: 24, paddingHorizontal: 30 },
  failureText: { fontSize: 16, lineHeight: 22, textAlign: 'center' },
  row: {
    flexGrow: 0,
    height: undefined,
    minHeight: 56,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 8,
  },
});
