/*
 * Shows the remaining legacy parts, from texts and progress bars to payment cards, buttons over a
 * map, an input, a carousel and a full page dialog. Parts draws them all inside Operator and holds
 * one piece of state, the promotion code. Fixed card data and a reservation end time reckoned from
 * the clock feed the parts that need input.
 */
import { useState } from 'react';
import { Text as PlainText, View } from 'react-native';
import { Icon } from '#/components/icon-font';
import {
  Box,
  ButtonTailbox,
  ButtonTimerReservation,
  IconTitle,
  InfoDialog,
  Input,
  ProgressBar,
  SimpleCarousel,
  Text,
  Title,
} from '#/components/legacy';
import { FloatingButton } from '#/components/legacy/floating-button';
import { CardSummary } from '#/components/legacy/payment-card';
import { TranslatedText } from '#/components/legacy/translated-text';
import { Images } from '#/design/images';
import { Colors } from '#/design/theming/legacy-palette';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { Sample } from '../gallery';
import { Operator } from '../operator';

/**
 * Follows the reading direction like an arrow on paper: left for right-to-left layouts, right for
 * the others. It is settled once, when the module loads.
 */
const forward = isRtlSet() ? 'arrows-left-long' : 'arrows-right-long';
const nothing = () => {};
/**
 * Turns a number of minutes into an ISO time in UTC that lies that far ahead. For 15 it adds 15 *
 * 60,000 = 900,000 milliseconds to the present. A relative time keeps the reservation timer
 * running whenever the page is opened; a fixed date would sooner or later have passed.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
/**
 * Covers the shapes CardSummary has to tell apart: cards known by brand, methods known by type,
 * and a last entry with neither. The JSON text of an entry is its React key, so no two may be
 * identical; the two that end in 5100 differ by brand.
 */
const cards = [
  { brand: 'VISA', last4: '4242' },
  { brand: 'mc', last4: '5100' },
  { brand: 'amex', last4: '1009' },
  { brand: 'mc_applepay', last4: '5100' },
  { type: 'PAYPAL', owner: 'maria.magdalena@a-rather-long-name.example' },
  { type: 'sepa', last4: '3000' },
  { type: 'APPLEPAY' },
  { type: 'GOOGLEPAY' },
  { last4: '0000' },
];

/**
 * Lays the samples out from small parts to a whole page. Those that need a bounded parent, the map
 * buttons and the dialog, get a View with a fixed height.
 */
function Parts() {
  // COLORMODE in this object decides between the two colour sets: the box takes BLACK_100 or WHITE
  // as background, and the input's text is white or black.
  const { colors } = Colors;
  // Written by the promotion code input and passed back as its value, so typing shows.
  const [code, setCode] = useState('');
  // The progress bars stand at 0 of 5, 2 of 5 and 1 of 3, and the last has one colour for each of
  // its three steps. The payment cards are 47% wide, so two take 94% of a row and leave 6% for the
  // gap. Over the map the bottom offsets 116, 62 and 8 stack the buttons in three levels; the two
  // at 116 differ in side, as only one has left set. The timer is placed with "end", not "right",
  // so it changes sides in a right-to-left layout.
  return (
    <>
      <Sample name="texts" stacked>
        <Title>A title</Title>
        <Text>A text that keeps its size</Text>
        <TranslatedText
          translationId="RidePasses.ridePassPlan.purchaseInfo"
          style={{ color: colors.GRAY }}
          params={{
            components: { membershipPrice: <PlainText style={{ fontWeight: '700' }}>€9.90</PlainText> },
          }}
        />
      </Sample>
      <Sample name="progress" stacked>
        <ProgressBar title="Profile" state={0} length={5} customProgressBar={{ paddingBottom: 10 }} />
        <ProgressBar title="Payment method" state={2} length={5} customProgressBar={{ paddingBottom: 10 }} />
        <ProgressBar
          state={1}
          length={3}
          progressBarColors={[colors.DANGER, colors.ORANGE, colors.SUCCESS]}
          customProgressBar={{ paddingBottom: 10 }}
        />
      </Sample>
      <Sample name="tiles in a box" stacked>
        <Box
          containerStyles={{
            flexDirection: 'row',
            backgroundColor: colors.COLORMODE ? colors.BLACK_100 : colors.WHITE,
            padding: 12,
          }}
        >
          {['route', 'co2', 'stopwatch'].map((icon) => (
            <IconTitle key={icon} value={42} title="Kilometres">
              <Icon name={icon} size={24} color={colors.PRIMARY} />
            </IconTitle>
          ))}
        </Box>
      </Sample>
      <Sample name="payment methods">
        {cards.map((card) => (
          <View
            key={JSON.stringify(card)}
            style={{ width: '47%', backgroundColor: 'white', borderRadius: 8, padding: 4 }}
          >
            <CardSummary card={card} textLengthLimit={12} />
          </View>
        ))}
      </Sample>
      <Sample name="over the map" stacked>
        <View style={{ height: 170, marginHorizontal: -16, backgroundColor: '#CFE0D5' }}>
          <FloatingButton left bottom={116} iconLeft="map-pin" text="Back to start" iconRight={forward} />
          <FloatingButton bottom={62} iconLeft="shield" text="Get your insurance" iconRight={forward} />
          <FloatingButton bottom={116} customStyle={{ button: { width: 80 } }} inProgress />
          <ButtonTailbox rentalId={7} rentalOperation={nothing} bottom={8} />
          <View style={{ position: 'absolute', end: 0, bottom: 8 }}>
            <ButtonTimerReservation display reservationEndTime={inMinutes(15)} whenTimePass={nothing} />
          </View>
        </View>
      </Sample>
      <Sample name="input" stacked>
        <Input
          value={code}
          onChange={setCode}
          placeholder="Promotion code"
          placeholderTextColor={colors.GRAY}
          icon="voucher"
          iconColor={colors.PRIMARY}
          style={{
            height: 48,
            padding: 12,
            borderWidth: 1,
            borderColor: colors.GRAY,
            borderRadius: 8,
            color: colors.COLORMODE ? 'white' : 'black',
          }}
        />
      </Sample>
      <Sample name="carousel" stacked>
        <View style={{ marginHorizontal: -16 }}>
          <SimpleCarousel
            data={['#0A7C66', '#3559E9', '#AD4E1F']}
            renderItem={(color) => <View style={{ width: 390, height: 90, backgroundColor: color }} />}
            dotColor="#FFFFFF80"
            dotCurrentColor="#FFFFFF"
          />
        </View>
      </Sample>
      <Sample name="a whole page" stacked>
        <View style={{ height: 620, marginHorizontal: -16 }}>
          <InfoDialog
            iconName="shield"
            text="Ride insured"
            description="Your own share of any damage falls to nothing."
            buttonText="Add the insurance"
            hasImage
            imageText="in partnership with"
            imageSource={Images.iconInsurance}
            hasTextButton
            textButtonText="Not now"
          />
        </View>
      </Sample>
    </>
  );
}

/**
 * Operator has to be the parent, so that whatever it provides is in place before Parts renders.
 */
export default () => (
  <Operator>
    <Parts />
  </Operator>
);
