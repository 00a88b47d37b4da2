/*
 * Shows where another station with the vehicle is and leaves the decision to the caller. The modal
 * fills half the window with a map and lays a close button and a card with the street over it. It
 * keeps no choice of its own: closing and agreeing are both passed on through props. Without a
 * position the map is left out, but the card and its button still work.
 */
import { useRef } from 'react';
import { StyleSheet, TouchableOpacity, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectMapColorsSettings } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ButtonSubmit, Text } from '#/components/legacy';
import { ModalBox } from '#/components/legacy/modal-box';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import type { Branch, LngLat } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { BookingPointer } from '#/map/layers/station-pins';
import { mapLevels } from '#/map/levels';
import { Camera, type CameraHandle, MapView } from '#/platform/map';
import { cardFace, cardInk } from './look';

interface Props {
  /** The station, as far as it is known. */
  station?: Branch;
  /**
   * Called by the close button as well as by the box's onClosed, so it serves both a tap and a
   * modal that closed by other means, such as the back button.
   */
  closeModal(): void;
  /**
   * The modal doesn't close itself after this call, so hiding it is up to the owner.
   */
  selectAlternativeVehicle(): void;
}

/** The station stands a little above the middle, clear of the card. */
const ZOOM = 14;
/**
 * Moves the centre of the map south, which makes the station appear north of it: [13.4, 52.52]
 * becomes [13.4, 52.5175]. Longitude comes first. The shift is in degrees, so its size on screen
 * depends on the zoom, and the two have to be changed together.
 */
const besides = ([longitude, latitude]: LngLat): LngLat => [longitude, latitude - 0.0025];

/** Another station that has the vehicle, before the rider agrees to go there. */
export function AlternativeVehicleModal({ station, closeModal, selectAlternativeVehicle }: Props) {
  const { height } = useWindowDimensions();
  // Added to the card's distance from the edge, so an inset of 34 puts the card 64 above the
  // bottom, clear of the system's home bar.
  const { bottom } = useSafeAreaInsets();
  const { BLACK_500, COLORMODE, GRAY_700, MODAL_BACKDROP } = Colors.colors;
  // Any part of the address may be missing. The card then drops the street line and keeps its
  // heading and button.
  const street = station?.contactInfo?.address?.street;
  return (
    <ModalBox
      swipeToClose={false}
      backButtonClose
      onClosed={closeModal}
      backdropColor={MODAL_BACKDROP}
      backdropOpacity={0.5}
      style={[styles.box, { height: height / 2, backgroundColor: cardFace() }]}
    >
      {station?.position ? <StationMap station={station} place={station.position.coordinates} /> : null}
      <TouchableOpacity
        accessibilityRole="button"
        accessibilityLabel={strings('PointsOfInterest.close')}
        onPress={closeModal}
        style={[styles.close, { backgroundColor: BLACK_500 }]}
      >
        <Icon name="x" size={22} color={labelOn(BLACK_500, COLORMODE ? '#000000' : '#FFFFFF')} />
      </TouchableOpacity>
      <View style={[styles.card, { bottom: 30 + bottom, backgroundColor: cardFace() }]}>
        <Text style={[styles.heading, { color: cardInk(GRAY_700) }]}>
          {strings('Bookings.alternativeVehicle.modalTitle')}
        </Text>
        {street ? <Text style={[styles.street, { color: cardInk() }]}>{street}</Text> : null}
        <ButtonSubmit
          text={strings('Bookings.alternativeVehicle.selectButtonLabel')}
          call={selectAlternativeVehicle}
          buttonCustomContainerStyle={styles.select}
        />
      </View>
    </ModalBox>
  );
}

/**
 * Takes the coordinates apart from the station because the caller has already checked that there
 * is a position, so none has to be checked again here.
 */
function StationMap({ station, place }: { station: Branch; place: LngLat }) {
  // Empty until the camera is mounted, so a tap before then does nothing.
  const camera = useRef<CameraHandle>(null);
  // These are the stations from the map's store, not just the one proposed. A tap on another pin
  // moves the camera there, but the selected pin and the proposal stay as they are.
  const branches = useAppSelector(({ map }) => map.branch);
  const mapStyle = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings).mapStyle);
  return (
    <MapView
      styleUrl={`mapbox://styles/${mapStyle}`}
      levels={mapLevels}
      logo={{ left: 8, bottom: 8 }}
      style={StyleSheet.absoluteFill}
    >
      <Camera ref={camera} center={besides(place)} zoom={ZOOM} pitch={0} duration={1000} />
      <BookingPointer
        branches={branches}
        selectedId={station.id}
        // A tap on the station only moves the map there: the vehicle stands at this station anyway.
        onPress={({ station: { position } }) =>
          position &&
          camera.current?.setCamera({ center: besides(position.coordinates), zoom: ZOOM, duration: 800 })
        }
      />
    </MapView>
  );
}

/**
 * The map fills the whole box, so overflow has to be hidden for the round upper corners to show.
 */
const styles = StyleSheet.create({
  box: { borderTopStartRadius: 28, borderTopEndRadius: 28, overflow: 'hidden' },
  close: {
    position: 'absolute',
    top: 20,
    end: 25,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  card: { position: 'absolute', width: '90%', alignSelf: 'center', gap: 8, padding: 16, borderRadius: 8 },
  heading: { fontSize: 12, fontWeight: '700' },
  street: { fontSize: 17, fontWeight: '500' },
  select: { width: '40%' },
});
