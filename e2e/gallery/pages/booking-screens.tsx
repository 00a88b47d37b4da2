/*
 * Draws whole screen layouts inside fixed frames, so that several fit on one gallery page. The
 * first is a scrollable form whose field asks the surrounding screen to scroll to it on focus; the
 * other two are closing screens, one plain and one for an error.
 */
import { type PropsWithChildren, useContext, useRef } from 'react';
import { View } from 'react-native';
import { ActionScreen, Screen, ScreenScrollContext } from '#/components/layouts';
import { Button, Text, TextField } from '#/components/themed';
import { BookingTheme } from '../booking-theme';

/**
 * The fixed height of 480 bounds the layout inside. The form's texts alone are 300 and 500 high,
 * so its content is taller than the frame and has to scroll.
 */
const Phone = ({ children }: PropsWithChildren) => (
  <View style={{ height: 480, marginHorizontal: -16, borderWidth: 1, borderColor: '#99A0AE' }}>
    {children}
  </View>
);

/**
 * The ref sits on the wrapping View, so the scroll target is the whole field with its label. It is
 * read when focus arrives, after mounting has filled it. Without a screen context the optional
 * call does nothing.
 */
function Field({ label }: { label: string }) {
  const place = useRef<View>(null);
  const screen = useContext(ScreenScrollContext);
  return (
    <View ref={place}>
      <TextField label={label} onFocus={() => screen?.scrollNodeToTop(place.current)} />
    </View>
  );
}

const footer = (
  <View style={{ padding: 12 }}>
    <Button fullWidth>Next</Button>
  </View>
);

/**
 * The "check" icon passes undefined as variant, which leaves ActionScreen its default;
 * "alert-triangle" passes "error".
 */
export default () => (
  <BookingTheme>
    <Phone>
      <Screen scrollable testID="form" footer={footer}>
        <Text style={{ height: 300 }}>A form</Text>
        <Field label="Reason" />
        <Text style={{ height: 500 }}>Its end</Text>
      </Screen>
    </Phone>
    {(['check', 'alert-triangle'] as const).map((icon) => (
      <Phone key={icon}>
        <ActionScreen
          icon={icon}
          variant={icon === 'check' ? undefined : 'error'}
          title="How it ended"
          description="And what that means for the rider, in a sentence that is long enough for a second line"
          primaryButtonLabel="Back to the map"
          onPrimaryAction={() => {}}
        />
      </Phone>
    ))}
  </BookingTheme>
);
