import { Image, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { Button } from '#/components/legacy/app-button';
import { ink } from '#/components/legacy/ink';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/texts/translations';
import { restartApp } from '#/platform/app-state';
import { LockButtons } from '../offline/lock-buttons';
import { useIsOffline } from './offline';
import { callSupport, useSupportPhone } from './support';

/** Browsers fetch the logo while there still is a line. */
const LogoAhead = () => <Image aria-hidden source={Images.logo} style={styles.ahead} />;

export const NoConnection = () => (useIsOffline() ? <OfflinePage /> : <LogoAhead />);

/**
 * The page for riders without a connection. It covers the map, which can't load anything; the vehicle's lock still
 * works from here.
 */
function OfflinePage() {
  const { top, bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  const phone = useSupportPhone();
  const padding = { paddingTop: top + 16, paddingBottom: bottom + 16 };
  return (
    <View
      accessibilityViewIsModal
      style={[styles.page, padding, { backgroundColor: Colors.colors.BACKGROUND }]}
    >
      <View style={styles.bar}>
        <View style={styles.slot}>
          {phone ? (
            <Button
              buttonStyle="SUBTLE"
              icon="headphones"
              accessibilityLabel={strings('Alert.support')}
              onPress={() => callSupport(phone)}
            />
          ) : null}
        </View>
        <Image source={Images.logo} resizeMode="contain" style={styles.logo} />
        <View style={styles.slot}>
          <Button
            buttonStyle="SUBTLE"
            icon="refresh"
            accessibilityLabel={strings('Alert.reload')}
            onPress={restartApp}
          />
        </View>
      </View>
      <View accessibilityRole="alert" style={styles.message}>
        <Icon name="cloud-off" size={width * 0.15} color={ink()} />
        <TitleComponent style={[styles.title, { color: ink() }]}>
          {strings('Alert.noInternetTitle')}
        </TitleComponent>
        <TextComponent style={[styles.text, { color: ink() }]}>
          {strings('Alert.noInternetMessage')}
        </TextComponent>
      </View>
      <LockButtons />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { ...StyleSheet.absoluteFill, zIndex: 1_000_003, paddingHorizontal: 16 },
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  slot: { width: 52 },
  logo: { width: '55%', height: 60 },
  ahead: { position: 'absolute', width: 0, height: 0 },
  message: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  title: { fontSize: 20, fontWeight: '700', textAlign: 'center' },
  text: { fontSize: 16, textAlign: 'center', maxWidth: 300 },
});
