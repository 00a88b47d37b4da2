import type { ReactNode } from 'react';
import { Alone } from '#/components/alone';
import { Colors } from '#/design/theming/legacy-palette';
import { now } from '#/foundation/dates/clock';
import { NavigationService } from '#/foundation/navigation';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import { dispatch, getState, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { IntroCard } from '#/onboarding/intro-card';

function CrashCard({ onPress }: { onPress(): void }) {
  const email = useAppSelector(({ auth }) => auth.settings['support.methods']?.email ?? '');
  return (
    <IntroCard
      iconName="alert-triangle"
      iconColor={Colors.colors.DANGER}
      text={strings('Alert.somethingWentWrong')}
      description={strings('Alert.contactSupport', { email })}
      buttonText={strings('Alert.tryAgain')}
      buttonOnPress={onPress}
    />
  );
}

/** Stands in for a screen that can't be drawn. Its button leads to the map, where the rider's ride is. */
export const ScreenBoundary = ({ children }: { children: ReactNode }) => (
  <Alone
    instead={(tryAgain) => (
      <CrashCard
        onPress={() => {
          NavigationService.navigate('Map');
          tryAgain();
        }}
      />
    )}
  >
    {children}
  </Alone>
);

/** Milliseconds within which a second press means that the first didn't help. */
const SOON = 60_000;
let lastPress = Number.NEGATIVE_INFINITY;

/**
 * Forgets what is stored of the rider, the operator's settings and the map. All of it comes again, and tokens are kept
 * elsewhere, so the rider stays signed in. Open purchases stay: without them riders might pay twice.
 */
const forgetStored = () => dispatch(stateRestored({ openPurchases: getState().openPurchases }));

/**
 * Stands in for the whole app, when what all screens need breaks. From here the rider starts again, still signed in. If
 * that doesn't help, something stored may be the reason.
 */
export const ErrorBoundary = ({ children }: { children: ReactNode }) => (
  <Alone
    instead={(tryAgain) => (
      <CrashCard
        onPress={() => {
          if (now() - lastPress < SOON) forgetStored();
          lastPress = now();
          tryAgain();
        }}
      />
    )}
  >
    {children}
  </Alone>
);
