/*
 * Places the content for extending a reservation in a panel at the lower edge, whose height
 * follows the number of prices on offer. Closing goes through the store, whether the content asks
 * for it or the modal box reports that it has closed.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ModalBox } from '#/components/legacy/modal-box';
import { StyleSheet, useStyles } from '#/design';
import { useAppDispatch } from '#/foundation/store';
import { closeReservationExtensionModal } from '#/rental/actions';
import { ExtendReservationContent, useExtensionPricing } from './sheets/extend-reservation';

/**
 * Room for a panel with one choice at most, without the inset below it.
 */
const HEIGHT = 380;
/**
 * What each choice after the first adds to the height.
 */
const ROW = 40;

/** The older sheet for holding a vehicle longer, over the lower part of the map. */
export function ExtendReservationModal() {
  const dispatch = useAppDispatch();
  const styles = useStyles(sheet);
  const close = () => dispatch(closeReservationExtensionModal());
  const { bottom } = useSafeAreaInsets();
  // Any link of this chain may be missing while there is no pricing. The empty object then counts
  // as no choices.
  const prices = useExtensionPricing()?.onDemandExtendedReservationPricingDetails?.intervalPrice ?? {};
  const choices = Object.keys(prices).length;
  // Three choices over an inset of 34 give 380 + 40 × 2 + 34 = 494. Without `Math.max`, no choices
  // would make the panel 40 lower than one choice does.
  const height = HEIGHT + ROW * Math.max(0, choices - 1) + bottom;
  return (
    <View style={[styles.place, { height }]}>
      <ModalBox
        coverScreen={false}
        backdropColor="transparent"
        backdropOpacity={0}
        backButtonClose
        backdropPressToClose={false}
        onClosed={close}
        style={[styles.panel, { height, paddingBottom: bottom }]}
      >
        <ExtendReservationContent onClose={close} />
      </ModalBox>
    </View>
  );
}

const sheet = StyleSheet.create(({ colors }) => ({
  place: { position: 'absolute', left: 0, right: 0, bottom: 0, zIndex: 2 },
  panel: { padding: 20, borderTopStartRadius: 28, borderTopEndRadius: 28, backgroundColor: colors.bg.white },
}));
