/*
 * Draws the return stations on a map and lets the rider pick one through a card. The stations come
 * from the shared return query and become pins, while the camera takes its target from the booking
 * draft. Tapping a pin looks up its station and puts it in local state, which drives both the
 * dotted line from the start station and the card. Nothing is written to the draft here: the
 * choice leaves through `onStationSelect`, and tapping the bare map clears the selection.
 */
import type { Feature } from 'geojson';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { selectMapColorsSettings, selectMapSettings } from '#/backend/auth/selectors';
import { formatDistance, getBranchAddress } from '#/bookings/places';
import { useSettings } from '#/components/settings';
import { Button, Text, useTheme, useThemedStyles } from '#/components/themed';
import { resolveInk } from '#/components/themed/colors';
import { createWithTheme } from '#/design/theming/themed-styles';
import { distance } from '#/foundation/places/geometry';
import type { Branch } from '#/foundation/records';
import { useAppSelector } from '#/foundation/store';
import { getLocaleActiveCode, strings } from '#/foundation/texts/translations';
import { placePinSize, stationPin } from '#/map/layers/station-pins';
import { Camera, Images, LineLayer, MapView, ShapeSource, SymbolLayer } from '#/platform/map';
import type { CompatibleBranch } from '../service';
import { useBookingRequest } from '../state';
import { useReturnStations } from './select-station';
import { boundsForStationPair, parseLngLat } from './station-bounds';

/**
 * The bottom inset is by far the largest because the station card and the button beneath it cover
 * that part of the map.
 */
const PADDING = { top: 72, right: 48, bottom: 200, left: 48 };
const USUAL_ZOOM = 14;

/** Both stations of the draft, or the one that there is. */
function useCameraTarget() {
  const { startStation, endStation } = useBookingRequest().state;
  // The template string lets one parse handle a number or a text, so 12 and '12' both give 12. A
  // missing setting becomes the text 'undefined' and parses to NaN, which the finite check below
  // replaces with `USUAL_ZOOM`.
  const zoom = useAppSelector((state) =>
    Number.parseInt(`${selectMapSettings(state).mapDefaultZoomLvl}`, 10),
  );
  const bounds = boundsForStationPair(startStation?.position, endStation?.position);
  const center = parseLngLat(startStation?.position?.coordinates);
  // A pair of readable positions wins over a single centre, so both stations fit whatever zoom is
  // set. Without a readable start position the result is an empty object, and the camera is given
  // no target.
  if (bounds) return { bounds, padding: PADDING };
  return center ? { center, zoom: Number.isFinite(zoom) ? zoom : USUAL_ZOOM } : {};
}

/**
 * Rebuilds only when the array itself changes, so callers should pass a stable reference rather
 * than a fresh array on each render.
 */
function usePins(stations: CompatibleBranch[]) {
  return useMemo(() => {
    const images: Record<string, string> = {};
    const features = stations.flatMap((station): Feature[] => {
      // A station without a position gets no pin here, though it stays in the list that the caller
      // holds.
      if (!station.position) return [];
      const icon = stationPin(station, station.availableForDropoff ? '.active' : '.noFilterMatch', true);
      // Keyed by icon name, so stations that share a pin register its image once.
      if (icon) images[icon] = icon;
      return [{ type: 'Feature', properties: { id: station.id, icon }, geometry: station.position }];
    });
    return { images, data: { type: 'FeatureCollection' as const, features } };
  }, [stations]);
}

/**
 * One shared empty array, so that the memo in `usePins` is not recomputed on each render while
 * there is no data.
 */
const nowhere: CompatibleBranch[] = [];

/** The map of stations where the vehicle can be returned, and how far each is from the start. */
export function SelectStationMap({ onStationSelect }: { onStationSelect?(station: Branch): void }) {
  const styles = useThemedStyles(stylesFn);
  const { colors } = useTheme();
  const { startStation, endStation } = useBookingRequest().state;
  const { currentData: stations = nowhere } = useReturnStations();
  // The draft's end station is read just once, as the initial value; later changes to the draft do
  // not move the selection.
  const [selected, setSelected] = useState<Branch | null>(endStation ?? null);
  const mapStyle = useAppSelector(({ auth }) => selectMapColorsSettings(auth.settings).mapStyle);
  const size = useSettings().booking.properties?.markerSizeBookingNewBookingFlow ?? 1;
  const { images, data } = usePins(stations);

  const from = parseLngLat(startStation?.position?.coordinates);
  const to = parseLngLat(selected?.position?.coordinates);
  // No line and no distance when the selected station is the start itself, or when either position
  // is unreadable. Each point is longitude first, as GeoJSON wants, while `distance` below
  // receives latitude first, hence the swapped indexes there.
  const way = from && to && startStation?.id !== selected?.id ? [from, to] : undefined;

  return (
    <View style={styles.screen}>
      <MapView
        styleUrl={`mapbox://styles/${mapStyle}`}
        logo={{ left: 8, bottom: 8 }}
        onPress={() => setSelected(null)}
        style={styles.screen}
        testID="select-station-map"
      >
        <Camera {...useCameraTarget()} pitch={0} duration={1000} />
        <Images images={images} onMissing={(name) => console.warn('SelectStationMap missing image:', name)} />
        {way ? (
          <ShapeSource
            id="selectStationPreviewLineSource"
            data={{ type: 'Feature', properties: {}, geometry: { type: 'LineString', coordinates: way } }}
          >
            <LineLayer
              id="selectStationPreviewLineLayer"
              style={{
                lineColor: resolveInk(colors, 'primary'),
                lineWidth: 2,
                lineCap: 'round',
                lineJoin: 'round',
                lineOpacity: 0.85,
                lineDasharray: [0.01, 2],
              }}
            />
          </ShapeSource>
        ) : null}
        <ShapeSource
          id="selectStationBranchesSource"
          data={data}
          tapBox={{ width: 9, height: 9 }}
          onPress={({ feature }) => {
            // The feature carries just the id and the icon, so the full station has to be found
            // again by id.
            const tapped = stations.find(({ id }) => id === feature.properties?.id);
            if (tapped) setSelected(tapped);
          }}
        >
          <SymbolLayer
            id="selectStationBranchesLayer"
            style={{
              iconImage: ['get', 'icon'],
              iconSize: placePinSize(size),
              iconAnchor: 'bottom',
              iconPadding: 0,
              iconOffset: [1, -4],
              iconAllowOverlap: true,
              iconIgnorePlacement: true,
              textAllowOverlap: true,
              textIgnorePlacement: true,
              iconPitchAlignment: 'map',
            }}
          />
        </ShapeSource>
      </MapView>
      {selected ? (
        <StationCard
          station={selected}
          kilometers={way && distance(way[0][1], way[0][0], way[1][1], way[1][0], 'K')}
          isFull={stations.some((one) => one.id === selected.id && !one.availableForDropoff)}
          onSelect={() => {
            // The station is handed over before the selection is cleared, since clearing takes the
            // card away.
            onStationSelect?.(selected);
            setSelected(null);
          }}
        />
      ) : null}
    </View>
  );
}

interface CardProps {
  station: Branch;
  /**
   * Undefined hides the distance line, whereas 0 would still be shown.
   */
  kilometers?: number;
  isFull: boolean;
  onSelect(): void;
}

function StationCard({ station: { name, contactInfo }, kilometers, isFull, onSelect }: CardProps) {
  const styles = useThemedStyles(stylesFn);
  // `Text` takes its colour as a prop, so the value is read out of the themed style.
  const ink = styles.cardText.color;
  return (
    <View style={styles.card}>
      <Text type="caps" size={3} color={ink}>
        {strings('BookingRequest.tripParameters.returnStation')}
      </Text>
      <Text accessibilityRole="header" size={2} color={ink} style={styles.bold}>
        {contactInfo ? `${getBranchAddress(contactInfo)} - ${name}` : name}
      </Text>
      {kilometers === undefined ? null : (
        <Text size={4} color={ink}>
          {strings('BookingRequest.tripParameters.straightLineDistance', {
            distance: formatDistance(kilometers, 'kilometer', getLocaleActiveCode()),
          })}
        </Text>
      )}
      {isFull ? (
        <Text size={4} color={ink}>
          {strings('BookingRequest.tripParameters.fullyBooked')}
        </Text>
      ) : null}
      <Button fullWidth disabled={isFull} onPress={onSelect} style={styles.select}>
        {strings('BookingRequest.tripParameters.select')}
      </Button>
    </View>
  );
}

const stylesFn = createWithTheme(({ colors: { base }, metrics: { spacing, borderRadius } }) => ({
  screen: { flex: 1 },
  /** The card lies above the button that leads back to the list. */
  card: {
    position: 'absolute',
    alignSelf: 'center',
    width: '90%',
    bottom: 96,
    gap: spacing.xxs,
    padding: spacing.md,
    borderRadius: borderRadius.sm,
    backgroundColor: base.grayScale[950],
  },
  cardText: { color: base.grayScale[0] },
  bold: { fontWeight: '700' },
  select: { marginTop: spacing.xs },
}));
