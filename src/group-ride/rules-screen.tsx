/*
 * Shows the rules for leading a group, to be accepted or only to be read, and sets the group up on
 * acceptance. GroupLeaderScreen passes the route's params to useGroupLeaderScreen and draws what
 * it returns; that hook holds the tick, the condition for going on and the steps of accepting.
 * Accepting writes the group to the store, lists the rides already under way, turns the sheet to
 * the whole group and leaves the screen. In readOnly mode the box is ticked and locked, and there
 * is no button to accept.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Markdown } from '#/components/forms/markdown';
import { Button, Checkbox, Icon, PressableWithScale, StyleSheet, Text, useStyles, useTheme } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { useActiveRental, useSheetNavigation } from '#/map/sheets';
import { Header } from '#/onboarding/header';
import { byStartThenId } from './rows';
import { type GroupVehicleSeed, groupRideStarted, rentalsListed, selectIsGroupSetUp } from './state';
import { GroupRideTestID } from './test-ids';

export interface GroupRideRulesParams {
  mode: 'accept' | 'readOnly';
  /** Where the rider came from, for the operators' reports. */
  source?: string;
  /** The group's first vehicle. */
  seed?: GroupVehicleSeed;
  /** The first vehicle is still to be scanned. */
  scanFirst?: boolean;
}

/**
 * Merges this route into the navigation module's types, so that its params are known there by the
 * route's name.
 */
declare module '#/foundation/navigation' {
  interface RouteParams {
    GroupRideRules: GroupRideRulesParams;
  }
}

function useGroupLeaderScreen({ mode, seed, scanFirst }: GroupRideRulesParams) {
  const dispatch = useAppDispatch();
  const { track } = useAnalytics();
  const navigation = useAppNavigation();
  const sheets = useSheetNavigation();
  const { activeRentals } = useActiveRental();
  const isReadOnly = mode === 'readOnly';
  const [isTicked, setIsTicked] = useState(isReadOnly);
  const isSetUp = useAppSelector(selectIsGroupSetUp);
  // A group that is set up already keeps the button off even with the box ticked. So once the
  // first acceptance has been stored and rendered, another tap can't start the group again.
  const canContinue = !isReadOnly && isTicked && !isSetUp;
  const text = strings('GroupRide.rules.text');

  const accept = () => {
    // Tests the condition here as well, so that accepting doesn't rest on the button's disabled
    // state alone.
    if (!canContinue) return;
    // The group is started before any rides are listed into it. Without a seed, the action is
    // created with undefined.
    dispatch(groupRideStarted(seed && { seed }));
    track(AnalyticsEvent.GroupRideRulesAccepted);
    if (activeRentals.length) {
      // Rides that began before the group are listed in the order that buildGroupRows uses to
      // number new rides. The copy is needed because sort would otherwise reorder the array that
      // the hook handed out.
      const listed = [...activeRentals].sort(byStartThenId);
      dispatch(rentalsListed(listed.map(({ id, vehicle }) => ({ rentalId: id, vehicleId: vehicle?.id }))));
    }
    // Turns the sheet before this screen goes, so that the whole group is in view once the rider
    // is back at the map.
    sheets.navigate('ActiveRental', { view: 'all' });
    // With replace, the camera takes this screen's place in the stack, so going back from it
    // doesn't lead to the rules again.
    if (scanFirst) navigation.replace('Camera', { purpose: 'groupAdd' });
    else navigation.goBack();
  };
  // A text of nothing but white space comes out as undefined, and the screen then leaves out the
  // block for the rules.
  return {
    isReadOnly,
    title: strings(isReadOnly ? 'GroupRide.rules.readOnlyTitle' : 'GroupRide.rules.title'),
    rulesText: text.trim() ? text : undefined,
    isTicked,
    canContinue,
    // Ignores changes in readOnly mode, so the box stays ticked even if the checkbox reports one.
    setTicked: (isOn: boolean) => !isReadOnly && setIsTicked(isOn),
    accept,
  };
}

/** What the leader of a group takes on: read and accepted before the first vehicle, and there to be read again. */
export function GroupLeaderScreen() {
  const styles = useStyles(sheet);
  const { top } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  const { isReadOnly, title, rulesText, isTicked, canContinue, setTicked, accept } = useGroupLeaderScreen(
    useRoute('GroupRideRules').params,
  );
  // Closing writes nothing to the store. The tick is local state and is gone when the screen is
  // opened anew.
  const close = () => (
    <PressableWithScale
      accessibilityRole="button"
      accessibilityLabel={strings('GroupRide.rules.close')}
      hitSlop={16}
      onPress={() => navigation.goBack()}
      testID={GroupRideTestID.rulesCloseButton}
    >
      <Icon name="X" size="6" color="icon.strong" />
    </PressableWithScale>
  );
  // The title, the rules and the checkbox scroll, while the footer stays in place below them. In
  // readOnly mode there is no footer, so the empty end view keeps the last lines clear of the
  // phone's bottom inset.
  return (
    <View style={styles.screen} testID={GroupRideTestID.rulesScreen}>
      <Header headerLeft={close} headerStatusBarHeight={top} />
      <ScrollView style={styles.middle} contentContainerStyle={styles.content}>
        <Text accessibilityRole="header" variant="title.h4" color="text.strong">
          {title}
        </Text>
        {rulesText && <GroupRideRulesText text={rulesText} testID={GroupRideTestID.rulesText} />}
        <Checkbox
          label={strings('GroupRide.rules.checkbox')}
          description={strings('GroupRide.rules.checkboxDescription')}
          checked={isTicked}
          disabled={isReadOnly}
          onCheckedChange={() => setTicked(!isTicked)}
          testID={GroupRideTestID.rulesCheckbox}
        />
        {isReadOnly && <View style={styles.end} />}
      </ScrollView>
      {!isReadOnly && (
        <View style={styles.footer}>
          <Button
            title={strings('GroupRide.rules.continue')}
            size="medium"
            disabled={!canContinue}
            onPress={accept}
            testID={GroupRideTestID.rulesContinueButton}
          />
        </View>
      )}
    </View>
  );
}

/**
 * The list markers build on the body style, so that bullets and numbers keep the font and colour
 * of the text beside them.
 */
function GroupRideRulesText({ text, testID }: { text: string; testID: string }) {
  const { colors, spacing, typography } = useTheme();
  const body = { ...typography.paragraph.small, color: colors.text.strong };
  const marker = { ...body, marginHorizontal: spacing['2'] };
  const list = { marginBottom: spacing['3'] };
  return (
    <View testID={testID}>
      <Markdown
        style={body}
        elements={{
          paragraph: { marginTop: 0, marginBottom: spacing['3'] },
          strong: { fontWeight: '600' },
          bullet_list: list,
          ordered_list: list,
          bullet_list_icon: marker,
          ordered_list_icon: marker,
        }}
      >
        {text}
      </Markdown>
    </View>
  );
}

/** The least space below the button, for phones that leave no room of their own there. */
const LEAST_BELOW = 26;

/**
 * The footer's lower padding is the phone's bottom inset, or LEAST_BELOW when that is 0: an inset
 * of 34 gives 34, and none gives 26.
 */
const sheet = StyleSheet.create(({ colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  middle: { flex: 1 },
  content: { gap: spacing['4'], paddingHorizontal: spacing.md },
  end: { height: insets.bottom + spacing['4'] },
  footer: {
    padding: spacing['4'],
    paddingBottom: insets.bottom || LEAST_BELOW,
    borderTopWidth: 1,
    borderTopColor: colors.stroke.soft,
  },
}));
