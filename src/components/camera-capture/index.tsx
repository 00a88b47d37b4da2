import { AppStack } from '#/foundation/navigation';
import { CameraCapturePreviewScreen, type CameraCapturePreviewScreenProps } from './preview';
import { CameraCaptureScreen } from './screen';

interface Props {
  cameraCapturePreviewScreenProps: CameraCapturePreviewScreenProps;
}

/** Takes a photo, shows it, and gives it to whoever asked for it. Ask for the permission before. */
export const CameraCaptureNavigator = ({ cameraCapturePreviewScreenProps }: Props) => (
  <AppStack.Navigator screenOptions={{ headerShown: false }}>
    <AppStack.Screen name="CameraCaptureScreen">{() => <CameraCaptureScreen />}</AppStack.Screen>
    <AppStack.Screen name="CameraCapturePreviewScreen">
      {() => <CameraCapturePreviewScreen {...cameraCapturePreviewScreenProps} />}
    </AppStack.Screen>
  </AppStack.Navigator>
);
