import type { ReactNode } from 'react';
import { Alone } from '#/components/alone';
import { Colors } from '#/design/theming/legacy-palette';
import { now } from '#/foundation/dates/clock';
import { NavigationService } from '#/foundation/navigation';
import { stateRestored } from '#/foundation/state/reset-to-initial';
import { getState, useAppDispatch, useAppSelector } from '#/foundation/store';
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
 * Stands in for the whole app, when what all screens need breaks. From here the rider starts again, still signed in. If
 * that doesn't help, something stored may be the reason.
 */
export function ErrorBoundary({ children }: { children: ReactNode }) {
  const dispatch = useAppDispatch();
  const startAgain = () => {
    // The rider, the operator's settings and the map come again, and tokens are kept elsewhere. Open purchases stay:
    // without them riders might pay twice.
    if (now() - lastPress < SOON) {
      const { openPurchases, openChanges } = getState();
      dispatch(stateRestored({ openPurchases, openChanges }));
    }
    lastPress = now();
  };
  return (
    <Alone
      instead={(tryAgain) => (
        <CrashCard
          onPress={() => {
            startAgain();
            tryAgain();
          }}
        />
      )}
    >
      {children}
    </Alone>
  );
}
