/*
 * Shows the older button family: header controls, submit buttons, buttons with icon and title,
 * navigation rows and the app button. All are drawn by Buttons inside Operator, with colours read
 * from the legacy palette. The handlers are empty, so the looks, including the busy and disabled
 * ones, come from props alone.
 */
import { View } from 'react-native';
import { Icon } from '#/components/icon-font';
import { Button, ButtonIconRight, ButtonSubmit, NavigationItem } from '#/components/legacy';
import { Button as AppButton } from '#/components/legacy/app-button';
import { BackControl, CloseControl, HeaderTitle } from '#/components/legacy/header';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { Sample } from '../gallery';
import { Operator } from '../operator';

/**
 * Points forward in reading direction: left when the layout runs right to left, right otherwise.
 * It is worked out once when the module loads, so a later change of direction shows only after a
 * reload.
 */
const forward = isRtlSet() ? 'left-arrow' : 'right-arrow';
const nothing = () => {};
/**
 * Each look becomes a row of four app buttons: plain with icon, disabled, busy, and icon only.
 * Five looks make twenty buttons. The literals must match the buttonStyle prop and are unique, as
 * they are the row keys too.
 */
const looks = ['PRIMARY', 'SECONDARY', 'SUBTLE', 'CARD', 'DISABLED'] as const;

function Buttons() {
  // Read during render and not at module level, so each render sees the palette's colours object
  // of that moment.
  const { colors } = Colors;
  // Buttons that show only an icon carry an accessibilityLabel, since they have no text to be read
  // out. The icon beside "Continue" is black when COLORMODE is truthy and white otherwise. The
  // navigation rows use the icon name as key, so "check", "clock" and the forward arrow must stay
  // different names. Some rows fix the button width at 60 or 80 so that several fit next to each
  // other, while the last sample uses fullWidth to let two buttons share one row.
  return (
    <>
      <Sample name="header" stacked>
        <View style={{ flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' }}>
          <BackControl onPress={nothing} />
          <HeaderTitle>Payment methods</HeaderTitle>
          <CloseControl onPress={nothing} />
        </View>
      </Sample>
      <Sample name="submit: plain, icon, white, busy, disabled" stacked>
        <ButtonSubmit text="Reserve" call={nothing} />
        <ButtonSubmit text="Extend" icon="clock" call={nothing} />
        <ButtonSubmit text="A label that is far too long for any button of a phone" icon="clock" />
        <ButtonSubmit text="Not now" white call={nothing} />
        <View style={{ flexDirection: 'row', gap: 12 }}>
          <ButtonSubmit
            icon="notification"
            accessibilityLabel="News"
            white
            buttonCustomContainerStyle={{ width: 80 }}
          />
          <ButtonSubmit
            icon="notification"
            accessibilityLabel="News"
            isCustomIconSize
            iconColor={colors.WHITE}
            buttonCustomContainerStyle={{ width: 80 }}
          />
          <ButtonSubmit text="Reserve" inProgress buttonCustomContainerStyle={{ width: 80 }} />
          <ButtonSubmit text="Reserve" inProgress white buttonCustomContainerStyle={{ width: 80 }} />
        </View>
        <ButtonSubmit text="Reserve" disabled white />
      </Sample>
      <Sample name="icon and title" stacked>
        <Button title="Call support" onPress={nothing}>
          <Icon name="phone-fill" size={20} color="white" />
        </Button>
        <Button title="Share" iconAfterText secondIcon={<Icon name="check" size={20} color="white" />}>
          <Icon name="share" size={20} color="white" />
        </Button>
        <Button title="No icon" />
        <ButtonIconRight colors={colors} title="Continue">
          <Icon name={forward} size={20} color={colors.COLORMODE ? 'black' : 'white'} />
        </ButtonIconRight>
      </Sample>
      <Sample name="rows" stacked>
        {['check', 'clock', forward].map((icon) => (
          <NavigationItem
            key={icon}
            colors={colors}
            title="Driving licence"
            rightIcon={icon}
            containerStyles={{ flex: undefined }}
          >
            <Icon name="driving-license" size={20} />
          </NavigationItem>
        ))}
        <NavigationItem
          colors={colors}
          title="Without an icon, and busy"
          inProgress
          containerStyles={{ flex: undefined }}
        />
      </Sample>
      <Sample name="app button: plain, disabled, busy, icon">
        {looks.map((look) => (
          <View key={look} style={{ flexDirection: 'row', gap: 8, width: '100%' }}>
            <AppButton buttonStyle={look} text="Retry" icon="refresh" onPress={nothing} />
            <AppButton buttonStyle={look} text="Off" disabled />
            <AppButton buttonStyle={look} text="Busy" inProgress style={{ width: 60 }} />
            <AppButton buttonStyle={look} icon="phone-fill" accessibilityLabel="Call support" />
          </View>
        ))}
      </Sample>
      <Sample name="two that share a row" stacked>
        <View style={{ flexDirection: 'row', gap: 8, height: 52 }}>
          <AppButton buttonStyle="SECONDARY" text="Cancel" fullWidth />
          <AppButton text="Confirm" fullWidth />
        </View>
      </Sample>
    </>
  );
}

/**
 * The wrapper is a separate component, so that Buttons renders below Operator and not beside it.
 */
export default () => (
  <Operator>
    <Buttons />
  </Operator>
);
