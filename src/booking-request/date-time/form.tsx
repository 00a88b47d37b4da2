import { type ReactNode, useEffect, useRef, useState } from 'react';
import { type Text as NativeText, ScrollView, View } from 'react-native';
import Animated, { ReduceMotion, SlideInRight, SlideOutLeft } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '#/components/layouts';
import { Button, Icon, IconButton, Text, useThemedStyles } from '#/components/themed';
import { fitVisibleItemCount, wheelPickerHeight } from '#/components/wheel-picker';
import { createWithTheme } from '#/design/theming/themed-styles';
import { strings } from '#/foundation/texts/translations';
import { goInto } from '#/platform/accessibility';
import { BookingRequestTestID } from '../test-ids';
import { Calendar } from './calendar';
import { CalendarBadge } from './calendar-day';
import type { BadgeVariant } from './day-marks';
import type { Step } from './selection';
import { TIME_WHEEL_ITEM_HEIGHT, TimeWheelPicker } from './time-wheels';
import { type Asked, useOffer } from './use-offer';

interface Props extends Asked {
  onClose(): void;
}

const SLIDE = 250;
/** The least height at which the calendar's weeks stand apart; below it they move together. */
const ROOMY = 530;

export function DateTimeForm({ onClose, ...asked }: Props) {
  const styles = useThemedStyles(stylesFn);
  const { bottom } = useSafeAreaInsets();
  const offer = useOffer(asked);
  const isPickup = offer.step === 'pickup';
  return (
    <Screen
      padded={false}
      safeEdges={['left', 'right']}
      contentContainerStyle={styles.clip}
      testID={BookingRequestTestID.dateTimeSheet}
    >
      <StepSlide step={offer.step}>
        <View style={styles.header}>
          <Title>
            {strings(
              isPickup
                ? 'BookingRequest.tripParameters.addPickupDateAndTime'
                : 'BookingRequest.tripParameters.addReturnDateAndTime',
            )}
          </Title>
          <IconButton
            icon="x"
            accessibilityLabel={strings('PointsOfInterest.close')}
            onPress={onClose}
            testID={BookingRequestTestID.closeButton}
          />
        </View>
        <Body
          isDayChosen={offer.isDayChosen}
          renderCalendar={(isCompact) => (
            <>
              <Calendar key={String(isCompact)} {...offer.calendar} isCompact={isCompact} />
              {offer.hasPartialDays ? (
                <Legend text={strings('BookingRequest.tripParameters.partialAvailability')} />
              ) : null}
              {offer.hasRequestDays ? (
                <Legend
                  variant="request"
                  text={strings('BookingRequest.tripParameters.availableOnRequest')}
                />
              ) : null}
              {offer.isOnlyOnRequest ? (
                <View style={styles.note}>
                  <Icon name="info" size={16} color="text.600" />
                  <Text size={4} color="text.600" style={styles.noteText}>
                    {strings('BookingRequest.tripParameters.onlyAvailableViaBookingRequest')}
                  </Text>
                </View>
              ) : null}
            </>
          )}
          renderWheels={(visibleItemCount) => (
            <TimeWheelPicker
              key={visibleItemCount}
              availableMinutes={offer.minutes}
              value={offer.time}
              onValueChange={offer.onTimeChange}
              visibleItemCount={visibleItemCount}
            />
          )}
        />
        <View style={[styles.footer, { paddingBottom: Math.max(bottom + 8, 20) }]}>
          <Button
            fullWidth
            disabled={!offer.canConfirm}
            onPress={offer.confirm}
            testID={BookingRequestTestID.confirmButton}
          >
            {strings(
              offer.isOnRequest
                ? 'BookingRequest.tripParameters.confirmAvailableOnRequest'
                : 'BookingRequest.tripParameters.confirm',
            )}
          </Button>
        </View>
      </StepSlide>
    </Screen>
  );
}

/** The title of a step, which is read out with each step. */
function Title({ children }: { children: string }) {
  const styles = useThemedStyles(stylesFn);
  const title = useRef<NativeText>(null);
  useEffect(() => goInto({ place: title, title }), []);
  return (
    <Text ref={title} accessibilityRole="header" size={2} style={styles.title}>
      {children}
    </Text>
  );
}

/** Slides to the next step from the right. Whoever begins anew sees no movement. */
function StepSlide({ step, children }: { step: Step; children: ReactNode }) {
  const previous = useRef(step);
  const isForward = previous.current === 'pickup' && step === 'return';
  useEffect(() => {
    previous.current = step;
  });
  const move = { duration: SLIDE, reduceMotion: ReduceMotion.Never };
  return (
    <Animated.View
      key={step}
      entering={isForward ? SlideInRight.duration(move.duration).reduceMotion(move.reduceMotion) : undefined}
      exiting={
        step === 'pickup' ? SlideOutLeft.duration(move.duration).reduceMotion(move.reduceMotion) : undefined
      }
      style={fill}
    >
      {children}
    </Animated.View>
  );
}

const fill = { flex: 1 } as const;

interface BodyProps {
  isDayChosen: boolean;
  renderCalendar(isCompact: boolean): ReactNode;
  renderWheels(rows: number): ReactNode;
}

/** The calendar with the wheels in what it leaves. On a small phone the rider is led down to them. */
function Body({ isDayChosen, renderCalendar, renderWheels }: BodyProps) {
  const styles = useThemedStyles(stylesFn);
  const [height, setHeight] = useState<number>();
  const [room, setRoom] = useState(0);
  const scroll = useRef<ScrollView>(null);
  return (
    <ScrollView
      ref={scroll}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      onContentSizeChange={() => {
        if (isDayChosen) scroll.current?.scrollToEnd({ animated: true });
      }}
      showsVerticalScrollIndicator={false}
      style={styles.body}
      contentContainerStyle={styles.bodyContent}
    >
      {height === undefined ? null : renderCalendar(height < ROOMY)}
      <View
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
        style={[styles.wheels, isDayChosen && styles.chosenWheels]}
      >
        {isDayChosen ? (
          <View testID={BookingRequestTestID.timePicker}>
            {renderWheels(fitVisibleItemCount(room, TIME_WHEEL_ITEM_HEIGHT))}
          </View>
        ) : null}
      </View>
    </ScrollView>
  );
}

function Legend({ text, variant }: { text: string; variant?: BadgeVariant }) {
  const styles = useThemedStyles(stylesFn);
  return (
    <View style={styles.legend}>
      <CalendarBadge padded={false} variant={variant} />
      <Text size={4} color="text.600" style={styles.legendText}>
        - {text}
      </Text>
    </View>
  );
}

const stylesFn = createWithTheme(({ metrics: { spacing } }) => ({
  clip: { overflow: 'hidden' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingTop: spacing.sm,
  },
  title: { flex: 1, fontWeight: '700' },
  body: { flex: 1 },
  bodyContent: { flexGrow: 1, paddingHorizontal: spacing.xs },
  legend: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: spacing.xxs,
    paddingHorizontal: spacing.xs,
  },
  legendText: { fontStyle: 'italic' },
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    marginTop: spacing.sm,
    paddingHorizontal: spacing.xs,
  },
  noteText: { flexShrink: 1 },
  wheels: { flexGrow: 1, justifyContent: 'center', overflow: 'hidden' },
  chosenWheels: { minHeight: wheelPickerHeight(3, TIME_WHEEL_ITEM_HEIGHT) },
  footer: { paddingHorizontal: spacing.md, paddingTop: spacing.sm },
}));
