import { useEffect } from 'react';
import { StyleSheet, TouchableOpacity, View } from 'react-native';
import { selectCustomerInProgress } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ProgressBar } from '#/components/legacy';
import { ActivityIndicator } from '#/design/activity-indicator';
import { Colors } from '#/design/theming/legacy-palette';
import { redirection } from '#/foundation/actions/auth';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { setMapTabVisible } from '#/rental/actions';
import { MapTestID } from '../test-ids';
import { blockerTitle, selectBlocker, selectBlockerStep, selectCanBeBlocked } from './profile-blocker';

/** Names what the rider still has to do before the first ride, and leads there. */
export function CompleteProfileModal() {
  const dispatch = useAppDispatch();
  const canBeBlocked = useAppSelector(selectCanBeBlocked);
  const kind = useAppSelector(selectBlocker);
  const step = useAppSelector(selectBlockerStep);
  const steps = useAppSelector(calculateProgressBar);
  const isLoading = useAppSelector(selectCustomerInProgress);
  const { track } = useAnalytics();

  const isBlocked = kind !== null;
  useEffect(() => {
    if (canBeBlocked) dispatch(setMapTabVisible(!isBlocked));
  }, [canBeBlocked, isBlocked]);
  useEffect(() => {
    if (kind) track(AnalyticsEvent.CompleteProfileBlockerViewed, { blocker: kind });
  }, [kind, track]);

  if (!kind) return null;
  const { BACKGROUND, BLACK, COLORMODE, PRIMARY, WHITE } = Colors.colors;
  return (
    <TouchableOpacity
      accessibilityRole="button"
      onPress={() => dispatch(redirection())}
      style={[styles.bar, { backgroundColor: BACKGROUND }]}
      testID={MapTestID.completeProfileButton}
    >
      <View style={[styles.icon, { backgroundColor: PRIMARY }]}>
        <Icon name="user" size={20} color={WHITE} />
      </View>
      <ProgressBar
        title={strings(blockerTitle(kind))}
        state={step}
        length={steps}
        customProgressBar={styles.progress}
      />
      {isLoading ? (
        <ActivityIndicator size={26} />
      ) : (
        <Icon
          name={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'}
          size={26}
          color={COLORMODE ? WHITE : BLACK}
        />
      )}
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 15,
    right: 15,
    bottom: 52,
    height: 54,
    borderRadius: 8,
    overflow: 'hidden',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingEnd: 12,
    boxShadow: '0 4px 16px rgba(11, 27, 42, 0.18)',
  },
  icon: { width: 54, height: 54, alignItems: 'center', justifyContent: 'center' },
  progress: { flex: 1, width: 'auto', paddingBottom: 0 },
});
