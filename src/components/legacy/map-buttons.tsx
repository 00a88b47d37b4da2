import { StyleSheet, TouchableOpacity } from 'react-native';
import Animated from 'react-native-reanimated';
import { Colors } from '#/design/theming/legacy-palette';
import type { rentalOperation as runRentalOperation } from '#/foundation/actions/map';
import { useAppNavigation } from '#/foundation/navigation';
import { RentalOperation } from '#/foundation/rental-operation';
import { type RootState, useAppSelector } from '#/foundation/store';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { reach } from '#/foundation/workflow/reach';
import { Icon } from '../icon-font';
import { FloatingButton } from './floating-button';
import { brandInk, floatingFace, ink } from './ink';
import { floatingShadow } from './shadows';
import { TextComponent } from './text';

declare module '#/foundation/workflow/reach' {
  interface Reach {
    /** Whether the rider can still add the operator's insurance to the ride. */
    isActiveInsurance: (state: RootState) => boolean;
  }
}

export function ButtonInsurance({ bottom }: { bottom?: number }) {
  const isOffered = useAppSelector(reach('isActiveInsurance'));
  const width = useAppSelector(({ auth }) => auth.settings['additions.insurance']?.insuranceButtonWidth);
  const navigation = useAppNavigation();
  if (!isOffered) return null;
  return (
    <FloatingButton
      bottom={bottom}
      iconLeft="shield"
      text={strings('Map.insurance')}
      iconRight={isRtlSet() ? 'arrows-left-long' : 'arrows-right-long'}
      customStyle={width ? { button: { width, minWidth: 0 } } : undefined}
      onPress={() => navigation.navigate('Insurance', { isOpen: false, map: true })}
    />
  );
}

interface ButtonTailboxProps {
  rentalId: number;
  rentalOperation(request: Parameters<typeof runRentalOperation>[0]): void;
  bottom?: number;
}

/** A button that opens the storage box of the vehicle on a ride. */
export function ButtonTailbox({ rentalId, rentalOperation, bottom }: ButtonTailboxProps) {
  const { DARK_80 } = Colors.colors;
  const face = floatingFace();
  return (
    <Animated.View style={[styles.tailbox, { bottom }]}>
      <TouchableOpacity
        accessibilityRole="button"
        onPress={() => rentalOperation({ rentalId, state: RentalOperation.OPEN_TAILBOX })}
        style={[styles.pill, floatingShadow(DARK_80), { backgroundColor: face }]}
      >
        <Icon name="tailbox" size={20} color={brandInk(undefined, face)} />
        <TextComponent style={[styles.text, { color: ink() }]}>{strings('Map.openTailbox')}</TextComponent>
      </TouchableOpacity>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  tailbox: { position: 'absolute', start: 20, zIndex: 1 },
  pill: { height: 44, borderRadius: 25, padding: 12, flexDirection: 'row', alignItems: 'center' },
  text: { fontSize: 16, fontWeight: '600', paddingStart: 10 },
});
