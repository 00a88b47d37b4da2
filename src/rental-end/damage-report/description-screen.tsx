/*
 * Collects the rider's words and photos for a damaged part and sends them as one report. The words
 * live in the component, while the photos and their uploaded files live in the store's damage
 * state, to which the screen subscribes. On saving, writeReport joins both with what the store
 * knows of the vehicle, the ride and the branch at that moment. Unmounting the screen clears the
 * photos, so the next report starts without them.
 */
import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { selectClosestBranch } from '#/backend/auth/selectors';
import { HeadedPage } from '#/components/layouts';
import { useBackButton } from '#/components/use-back-button';
import {
  ActionBar,
  Banner,
  Icon,
  Image,
  Input,
  Loader,
  PressableWithScale,
  StyleSheet,
  Text,
  useStyles,
} from '#/design';
import { checkCameraPermission } from '#/foundation/actions/auth';
import { useAppNavigation, useRoute } from '#/foundation/navigation';
import { getState, type RootState, useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { findReportedRental, isRental } from '#/rental/ride-records';
import { type DamageReport, reportDamage, resetImagesAndFiles } from '../damage';

interface Params {
  /** The part's name, for the rider. The report itself names the code that was chosen before. */
  part: string;
  /**
   * Both ids may be missing. The vehicle is then looked for in the store, and the ride is looked
   * up with whatever is known.
   */
  vehicleId?: number;
  rentalId?: number;
}

declare module '#/foundation/navigation' {
  interface RouteParams {
    DamageDescription: Params;
  }
}

export const damageDescriptionNavigationOptions = { headerShown: false };

/** The rider's words and photos, with all that is known of the vehicle and the ride. */
function writeReport(
  state: RootState,
  { vehicleId: named, rentalId }: Params,
  description: string,
): DamageReport | undefined {
  const { rental: current, allRentals, selectedSharingVehicle: selected } = state.map;
  // The current entry needn't be a ride. If isRental turns it down, the fallbacks below pass over
  // it.
  const ridden = isRental(current) ? current : undefined;
  // The vehicle named by the route wins over the selected one, and that over the one being ridden:
  // with 7 in the route and 9 selected, the report is about 7. Only null and undefined fall
  // through to the next source.
  const vehicleId = named ?? selected.id ?? ridden?.vehicle?.id;
  // Without a vehicle there is no report, and the caller dispatches nothing.
  if (!vehicleId) return undefined;
  const rental = findReportedRental(rentalId, vehicleId, [current, ...allRentals]);
  // imagesUri holds the pictures as shown on this screen, and takePhotoDamage.file the uploaded
  // files with their ids. The report carries both.
  const { part, imagesUri, takePhotoDamage } = state.damage;
  // The branch is taken from the ride first, then from the selected vehicle, the current ride and
  // at last the closest branch; the final step turns a null into undefined. The images are copied,
  // so the report doesn't share its array with the store.
  return {
    vehicleId,
    part,
    // Rides out of a booking are known to the backend by their booking.
    currentRentalId: rental && !rental.rentalType ? rental.id : '',
    description,
    branchId:
      rental?.branchId ??
      selected.branchId ??
      ridden?.branchId ??
      selectClosestBranch(state)?.id ??
      undefined,
    vehiclePosition: rental?.vehicle?.position ?? selected.position ?? ridden?.vehicle?.position,
    files: takePhotoDamage.file.map(({ id }) => ({ id })),
    savedImages: [...imagesUri],
  };
}

/** What happened to the part, in words and photos. */
export function DamageDescription() {
  const { params } = useRoute('DamageDescription');
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  const navigation = useAppNavigation();
  const [description, setDescription] = useState('');
  const photos = useAppSelector(({ damage }) => damage.imagesUri);
  // While a photo is being uploaded, the newest tile shows a loader and saving is blocked, since
  // the report names files by ids that exist only after the upload.
  const isUploading = useAppSelector(({ damage }) => damage.takePhotoDamage.inProgress);
  const isReporting = useAppSelector(({ damage }) => damage.reportDamage.inProgress);

  // The inner function is the effect's cleanup, so it runs when the screen unmounts and not when
  // it opens. A screen that is merely covered by another stays mounted and keeps its photos. The
  // void keeps the cleanup from returning the dispatch's result.
  useEffect(() => () => void dispatch(resetImagesAndFiles()), [dispatch]);
  const goBack = () => navigation.goBack();
  useBackButton(goBack);

  const save = () => {
    // Read at the tap instead of from the last render, so that the check and the report both see
    // the newest progress and files.
    const state = getState();
    // The button is drawn as busy only after a second tap.
    if (state.damage.reportDamage.inProgress) return;
    const report = writeReport(state, params, description);
    if (report) dispatch(reportDamage(report));
  };
  // The camera gets no params from here; new photos show up through the damage state selected
  // above.
  const takePhoto = () =>
    dispatch(checkCameraPermission({ routeName: 'DamageTakePhoto', returnToPreviousScreen: true }));

  // Saving needs some text, at least one photo and no upload under way. The tiles are keyed by
  // uri, so the same uri must not stand in the list twice. The loader sits on the last tile
  // because the newest photo is taken to be the one on its way.
  return (
    <HeadedPage
      title={params.part}
      onBack={goBack}
      footer={
        <ActionBar
          main={{
            title: strings('DamageReport.save'),
            disabled: !description || !photos.length || isUploading,
            isLoading: isReporting,
            onPress: save,
          }}
        />
      }
    >
      <Input
        multiline
        autoFocus
        autoCorrect={false}
        autoCapitalize="none"
        returnKeyType="next"
        submitBehavior="newline"
        placeholder={strings('DamageReport.placeholder')}
        accessibilityLabel={strings('DamageReport.placeholder')}
        value={description}
        onChangeText={setDescription}
        fieldStyle={styles.field}
        inputStyle={styles.input}
      />
      <View style={styles.photos}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
          <PressableWithScale
            accessibilityRole="button"
            accessibilityLabel={strings('DamageReport.takePhoto')}
            onPress={takePhoto}
            style={[styles.tile, styles.camera]}
          >
            <Icon name="Camera" size={32} />
          </PressableWithScale>
          {photos.map((uri, index) => (
            <View key={uri} style={styles.tile}>
              <Image source={{ uri }} showLoader={false} style={styles.whole} />
              {isUploading && index === photos.length - 1 && <Loader center style={styles.waiting} />}
            </View>
          ))}
        </ScrollView>
        <Text variant="paragraph.small" color="text.sub">
          {strings('DamageReport.takePhoto')}
        </Text>
      </View>
      <Banner backgroundColor="state.warning.lighter">
        <Banner.Icon name="AlertTriangle" color="state.warning.base" />
        <Banner.Content>
          <Banner.Description>{strings('DamageReport.disclaimer')}</Banner.Description>
        </Banner.Content>
      </Banner>
    </HeadedPage>
  );
}

/**
 * Side of the square tiles, shared by the camera button and the photos so that the strip keeps one
 * height.
 */
const TILE = 72;

/**
 * The field gives up a fixed height for a minimum of 120, so it can grow with the text, which
 * begins at the top. The loader's style fills its whole tile and lies over the photo.
 */
const sheet = StyleSheet.create(({ colors, spacing, borderRadius }) => ({
  field: { height: undefined, minHeight: 120, alignItems: 'flex-start' },
  input: {
    minHeight: 118,
    paddingVertical: spacing['3'],
    fontSize: 18,
    lineHeight: 26,
    textAlignVertical: 'top',
  },
  photos: { gap: spacing['2'] },
  strip: { gap: spacing['2'] },
  tile: {
    width: TILE,
    height: TILE,
    overflow: 'hidden',
    borderRadius: borderRadius.sm,
    backgroundColor: colors.bg.soft,
  },
  camera: { alignItems: 'center', justifyContent: 'center' },
  whole: { flex: 1 },
  waiting: StyleSheet.absoluteFillObject,
}));
