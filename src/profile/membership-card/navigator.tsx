/*
 * Leads the rider through a stack of three screens: an introduction, the camera with its preview,
 * and the upload with its outcome. The introduction doesn't navigate to the camera itself, but
 * dispatches a permission check that carries the camera's route name. The photo travels as a file
 * address in the route's parameters, and the status screen does the sending.
 */
import { CameraCaptureNavigator } from '#/components/camera-capture';
import { ActionScreen } from '#/components/layouts';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { PageLight } from '#/components/operators-light';
import { IconButton } from '#/components/themed';
import { checkCameraPermission } from '#/foundation/actions/auth';
import { AppStack, useAppNavigation } from '#/foundation/navigation';
import { useAppDispatch } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { MembershipCardUploadStatusScreen } from './status';

const header = ({ navigation }: ScreenProps) => ({
  ...screenHeader({ title: 'membershipCard.screenTitle' }),
  headerBackVisible: false,
  // Asks the parent navigator to go back, so the rider leaves the whole flow at once and not just
  // one screen of it. The arrow points against the reading direction: to the right where the
  // layout runs from right to left.
  headerLeft: () => (
    <IconButton
      icon={isRtlSet() ? 'arrows-right-long' : 'arrows-left-long'}
      size="lg"
      accessibilityLabel={strings('Map.back')}
      onPress={() => navigation.getParent()?.goBack()}
      style={{ marginStart: 12 }}
    />
  ),
});

/**
 * Merges the route into the app's typed list, where undefined means that it takes no parameters.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    CameraCaptureNavigator: undefined;
  }
}

/**
 * The screens for sending in a membership card. Riders with such a card get discounts, once the operator has seen
 * it.
 */
export const MembershipCardNavigator = () => (
  <PageLight under="header">
    <AppStack.Navigator screenOptions={header}>
      <AppStack.Screen name="MembershipCardStartUploadScreen" component={MembershipCardStartUploadScreen} />
      <AppStack.Screen
        name="CameraCaptureNavigator"
        component={MembershipCardCamera}
        options={{ headerShown: false }}
      />
      <AppStack.Screen
        name="MembershipCardUploadStatusScreen"
        component={MembershipCardUploadStatusScreen}
        options={{ gestureEnabled: false }}
      />
    </AppStack.Navigator>
  </PageLight>
);

function MembershipCardStartUploadScreen() {
  const dispatch = useAppDispatch();
  return (
    <ActionScreen
      icon="driving-license"
      title={strings('membershipCard.startUploadScreen.title')}
      description={strings('membershipCard.startUploadScreen.description')}
      primaryButtonLabel={strings('membershipCard.startUploadScreen.startUploadButton')}
      onPrimaryAction={() =>
        dispatch(checkCameraPermission({ routeName: 'CameraCaptureNavigator', returnToPreviousScreen: true }))
      }
    />
  );
}

/**
 * Gives the camera what this flow needs, since the stack renders its screens without such props.
 * The labels are keys of texts, not the texts themselves.
 */
function MembershipCardCamera() {
  const navigation = useAppNavigation();
  return (
    <CameraCaptureNavigator
      cameraCapturePreviewScreenProps={{
        // Hands the file over for good: the status screen deletes it in the end, so nothing here
        // may count on it afterwards.
        onSubmit: (photoUri) => navigation.navigate('MembershipCardUploadStatusScreen', { photoUri }),
        retakeButtonLabel: 'membershipCard.cameraCapturePreview.retake',
        submitButtonLabel: 'membershipCard.cameraCapturePreview.submit',
      }}
    />
  );
}
