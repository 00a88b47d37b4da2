/*
 * Covers the app with a panel once the store reports a timed-out request. The rider can restart
 * the app or, if there is a support phone number, open a second layer that offers the call.
 * Nothing here clears the error or dismisses the panel; it goes when the store's flag does.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { SlideInDown } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '#/components/icon-font';
import { Button } from '#/components/legacy/app-button';
import { ink } from '#/components/legacy/ink';
import { TextComponent, TitleComponent } from '#/components/legacy/text';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { restartApp } from '#/platform/app-state';
import { callSupport, useSupportPhone } from './support';

/** Shown when a request about a ride got no answer: nobody knows what became of it until the app starts anew. */
export function NetworkTimeout() {
  // The panel is a component of its own so that its state and hooks exist only while the error
  // stands. Each new timeout therefore slides in afresh, with the call layer closed.
  const isTimedOut = useAppSelector(({ auth }) => auth.networkRequestError.error);
  return isTimedOut && <TimeoutPanel />;
}

/**
 * The panel is a view and not a window of its own, which would lie over the page for riders without a connection.
 */
function TimeoutPanel() {
  const { bottom } = useSafeAreaInsets();
  const phone = useSupportPhone();
  // Can only be turned on by the support button, which is missing without a phone number. Cancel
  // turns it off and leaves the panel below in place.
  const [isCalling, setCalling] = useState(false);
  // The bottom inset is added to the padding of both layers, so an inset of 34 gives 50 and the
  // lowest button stays clear of the system's edge.
  return (
    <View accessibilityViewIsModal style={styles.cover}>
      <Animated.View
        entering={SlideInDown.duration(250)}
        style={[styles.panel, { paddingBottom: bottom + 16, backgroundColor: Colors.colors.BACKGROUND }]}
      >
        <View accessibilityRole="alert" style={styles.message}>
          <Icon name="cloud-off" size={56} color={ink()} />
          <TitleComponent style={[styles.title, { color: ink() }]}>
            {strings('Alert.networkTimeoutTitle')}
          </TitleComponent>
          <TextComponent style={[styles.text, { color: ink() }]}>
            {strings('Alert.networkTimeoutMessage')}
          </TextComponent>
        </View>
        <Button text={strings('Alert.reload')} onPress={restartApp} />
        {phone ? (
          <Button buttonStyle="SUBTLE" text={strings('Alert.support')} onPress={() => setCalling(true)} />
        ) : null}
      </Animated.View>
      {isCalling && (
        <View style={[styles.cover, styles.dimmed, { paddingBottom: bottom + 16 }]}>
          <Button
            icon="phone-fill"
            text={`${strings('Alert.call')}${phone}`}
            onPress={() => callSupport(phone)}
          />
          <Button text={strings('Alert.cancel')} onPress={() => setCalling(false)} />
        </View>
      )}
    </View>
  );
}

/**
 * The cover style serves twice: for the whole panel and, nested within it, for the dimmed call
 * layer, which is drawn later and so lies on top. Aligning to the end puts the content of both at
 * the bottom, and the message's flex takes up the spare height above the buttons.
 */
const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, zIndex: 1_000_001, justifyContent: 'flex-end' },
  panel: {
    minHeight: '50%',
    gap: 12,
    padding: 16,
    borderTopLeftRadius: 20,
    borderTopRightRadius: 20,
    boxShadow: '0 -4px 24px rgba(0, 0, 0, 0.2)',
  },
  message: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12 },
  title: { fontSize: 20, fontWeight: '700', textAlign: 'center' },
  text: { fontSize: 16, textAlign: 'center' },
  dimmed: { gap: 12, paddingHorizontal: 16, backgroundColor: 'rgba(0, 0, 0, 0.4)' },
});
