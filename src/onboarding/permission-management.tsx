import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Text, Title } from '#/components/legacy';
import { HeaderTitle } from '#/components/legacy/header';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { openAppSettings } from '#/platform/links';
import { PermissionManagementTestID } from './test-ids';

const reasons = {
  camera: {
    icon: 'camera',
    title: 'PermissionManagement.cameraPermission',
    description: 'PermissionManagement.cameraDesc',
  },
  location: {
    icon: 'map',
    title: 'PermissionManagement.locationPermission',
    description: 'PermissionManagement.locationDesc',
  },
} as const;

/** Why the app needs what the rider has refused, and the way to the phone's settings. */
export function PermissionManagement() {
  const { type } = useAppSelector(({ auth }) => auth.permission);
  const { bottom } = useSafeAreaInsets();
  const reason = type && reasons[type];
  const { BACKGROUND, GRAY_1000 } = Colors.colors;
  return (
    <View
      style={[styles.screen, { backgroundColor: BACKGROUND, paddingBottom: 20 + bottom }]}
      testID={PermissionManagementTestID.screen}
    >
      <View style={styles.reason}>
        {reason && (
          <>
            <Icon name={reason.icon} size={48} color={ink()} />
            <Title accessibilityRole="header" style={[styles.title, { color: ink() }]}>
              {strings(reason.title)}
            </Title>
            <Text style={[styles.description, { color: ink(GRAY_1000) }]}>{strings(reason.description)}</Text>
          </>
        )}
      </View>
      <ButtonSubmit
        text={strings('Buttons.settings')}
        call={openAppSettings}
        testID={PermissionManagementTestID.settingsButton}
      />
    </View>
  );
}

/**
 * The title of the permission that was refused last: the map may ask for the position while this screen still
 * speaks of the camera.
 */
function PermissionTitle() {
  const { headerTitle } = useAppSelector(({ auth }) => auth.permission);
  return <HeaderTitle>{headerTitle && strings(headerTitle)}</HeaderTitle>;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    PermissionManagement: PermissionParams | undefined;
  }
}

interface PermissionParams {
  showBackButton?: boolean;
  showCloseButton?: boolean;
}

export function permissionManagementNavigationOptions({ navigation, route }: ScreenProps<PermissionParams>) {
  const { showBackButton = false, showCloseButton = true } = route.params ?? {};
  const close = { onPress: () => navigation.navigate('Map'), testID: PermissionManagementTestID.closeButton };
  return {
    ...screenHeader({
      title: 'PermissionManagement.headerCamera',
      back: showBackButton ? { onPress: () => navigation.goBack() } : undefined,
      close: showCloseButton ? close : undefined,
    }),
    headerTitle: () => <PermissionTitle />,
    gestureEnabled: false,
  };
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: 30 },
  reason: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '700', textAlign: 'center' },
  description: { fontSize: 16, lineHeight: 24, textAlign: 'center' },
});
