import { Image, type ImageSourcePropType, type StyleProp, View, type ViewStyle } from 'react-native';
import { IconButton, useThemedStyles } from '#/components/themed';
import { createWithTheme } from '#/design/theming/themed-styles';
import { getMapDirections } from '#/foundation/places/position';
import type { GeoPoint } from '#/foundation/records';
import { operatorStrings, strings } from '#/foundation/texts/translations';
import { BookingDetailRow } from '../parts/booking-detail-row';

interface Endpoint {
  /** The date and time as the rider reads them. */
  dateTime: string;
  station: { name?: string; position?: GeoPoint | null };
}

interface BookingDetailsProps {
  pickupEndpoint: Endpoint;
  returnEndpoint: Endpoint;
  vehicleCategoryImage?: ImageSourcePropType | null;
  style?: StyleProp<ViewStyle>;
}

const PICTURE_TEXT = 'Booking.vehicleCategoryImage';

/** What a screen reader says for the picture. Only operators' own texts have a word for it. */
function describePicture() {
  const text = operatorStrings(PICTURE_TEXT);
  return text === PICTURE_TEXT ? 'Vehicle' : text;
}

/** Both ends of a booking that may end at another station. */
export function BookingDetails({
  pickupEndpoint,
  returnEndpoint,
  vehicleCategoryImage,
  style,
}: BookingDetailsProps) {
  const styles = useThemedStyles(stylesFn);
  const place = (label: string, { station }: Endpoint) => (
    <BookingDetailRow
      icon="vector"
      label={label}
      value={station.name ?? ''}
      endNode={
        <IconButton
          icon="direction"
          variant="outlined"
          accessibilityLabel={`${strings('StationDetails.directions')}: ${station.name ?? ''}`}
          onPress={() => getMapDirections(station.position)}
          style={styles.directions}
        />
      }
    />
  );
  return (
    <View style={[styles.sections, style]}>
      <View style={styles.top}>
        <View style={styles.dates}>
          <BookingDetailRow
            icon="calendar"
            label={strings('Bookings.pickUpDate')}
            value={pickupEndpoint.dateTime}
          />
          <BookingDetailRow
            icon="calendar"
            label={strings('Bookings.returnDate')}
            value={returnEndpoint.dateTime}
          />
        </View>
        {vehicleCategoryImage ? (
          <View style={styles.picture}>
            <Image
              accessible
              accessibilityLabel={describePicture()}
              source={vehicleCategoryImage}
              resizeMode="contain"
              style={styles.image}
            />
          </View>
        ) : null}
      </View>
      {place(strings('Booking.pickUpLocation'), pickupEndpoint)}
      {place(strings('Booking.returnLocation'), returnEndpoint)}
    </View>
  );
}

const stylesFn = createWithTheme(({ colors, metrics: { spacing } }) => ({
  sections: { gap: spacing.lg },
  top: { flexDirection: 'row' },
  dates: { flex: 1, gap: spacing.lg },
  picture: { flex: 1, padding: spacing.xs, overflow: 'hidden' },
  image: { flex: 1, width: '100%' },
  directions: { padding: spacing.xxs, borderColor: colors.contextual.text[300] },
}));
