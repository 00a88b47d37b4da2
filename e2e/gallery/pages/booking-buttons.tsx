/*
 * Draws the themed buttons, icon buttons, chips and icons in their looks and states, one labelled
 * Sample for each group, all inside BookingTheme. The constant lists drive the loops: a pass over
 * the variants makes one button sample each, and a pass over the sizes fills it. Nothing here
 * holds state, so the page renders the same tree each time.
 */
import { View } from 'react-native';
import {
  ActivityIndicator,
  Button,
  Chip,
  Dot,
  Icon,
  IconButton,
  type IconSize,
  Text,
} from '#/components/themed';
import { BookingTheme } from '../booking-theme';
import { Sample } from '../gallery';

/**
 * Gives a control a press handler without any effect. Some icon buttons and chips get it and
 * others get none, so both cases are on the page.
 */
const nothing = () => {};
const sizes = ['xs', 'small', 'medium', 'large'] as const;
/**
 * The literal types that "as const" keeps let each entry fit the variant prop. Button and Chip
 * both loop over this list, so an entry must be valid for both; the icon buttons spell out their
 * own two variants below.
 */
const variants = ['contained', 'outlined', 'text'] as const;
/**
 * The IconSize[] type rejects a name outside the union, but does not notice one that is absent
 * from the list. The names also serve as React keys, so each may stand here only once.
 */
const iconSizes: IconSize[] = ['xs', 'sm', 'md', 'lg', 'xl', 'xxl', 'xxxl'];

/**
 * Each variant sample holds eight buttons: four from the sizes, then icons, disabled, loading and
 * default colour. The icon button loops nest two variants over three shapes, which gives six,
 * keyed by the joined names such as "containedcircle". Of these, the "default" shape takes the
 * "default" colour and the other two take "primary".
 */
export default () => (
  <BookingTheme>
    {variants.map((variant) => (
      <Sample key={variant} name={`buttons, ${variant}`}>
        {sizes.map((size) => (
          <View key={size}>
            <Button variant={variant} size={size}>
              {size}
            </Button>
          </View>
        ))}
        <Button variant={variant} startIcon="map-pin" endIcon="info" color="error">
          Icons
        </Button>
        <Button variant={variant} disabled>
          Disabled
        </Button>
        <Button variant={variant} loading>
          Loading
        </Button>
        <Button variant={variant} color="default">
          Default
        </Button>
      </Sample>
    ))}
    <Sample name="full width" stacked>
      <Button fullWidth startIcon="calendar" endIcon="info" iconPosition="edge">
        Icons at the edges
      </Button>
      <Button fullWidth variant="outlined">
        A label that is rather long for a button, and so takes a second line
      </Button>
    </Sample>
    <Sample name="icon buttons">
      <IconButton icon="x" accessibilityLabel="Close" onPress={nothing} />
      {(['contained', 'outlined'] as const).map((variant) =>
        (['default', 'circle', 'square'] as const).map((shape) => (
          <IconButton
            key={variant + shape}
            icon="plus"
            accessibilityLabel="Add"
            variant={variant}
            shape={shape}
            color={shape === 'default' ? 'default' : 'primary'}
            size="lg"
          />
        )),
      )}
      <IconButton
        icon="info"
        accessibilityLabel="Help"
        variant="contained"
        size="xxl"
        color="error"
        disabled
      />
    </Sample>
    <Sample name="something waits behind it">
      <View>
        <IconButton icon="calendar" accessibilityLabel="Bookings" variant="outlined" size="xl" />
        <Dot />
      </View>
      <View>
        <IconButton icon="calendar" accessibilityLabel="Bookings" variant="outlined" size="xl" />
        <Dot pulsing style={{ width: 12, height: 12 }} />
      </View>
    </Sample>
    <Sample name="chips">
      {variants.map((variant) => (
        <Chip
          key={variant}
          label={variant}
          variant={variant}
          color="info"
          startIcon="info"
          endIcon="map-pin"
        />
      ))}
      <Chip label="default" onPress={nothing} onClose={nothing} />
      <Chip label="Approved" variant="outlined" color="#1FC16B" />
      <Chip label="small" size="sm" color="primary" />
      <Chip label="large" size="lg" color="primary" variant="outlined" onClose={nothing} />
      <Chip label="disabled" size="lg" color="error" disabled />
    </Sample>
    <Sample name="icons">
      {iconSizes.map((size) => (
        <Icon key={size} name="map-pin" size={size} color="primary" />
      ))}
      <ActivityIndicator size="large" />
      <Text>A text</Text>
    </Sample>
  </BookingTheme>
);
