/*
 * Draws the row that leads to a group ride and fades in as the sheet is pulled up. Its flags yield
 * three states: starting a group, adding this vehicle to one, or a disabled row for a vehicle that
 * is in the group already.
 */
import Animated from 'react-native-reanimated';
import { ActionRow } from '#/components/action-row';
import { Icon } from '#/design';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { useExpandedFadeInStyle } from './expanded-fade-in';

interface Props {
  /** The most vehicles that a group may have. */
  limit?: number;
  /** A group is under way, and the vehicle can join it. */
  isAdd?: boolean;
  /**
   * Counts only together with `isAdd`. By itself it leaves the tile enabled, with the text for
   * starting a group.
   */
  isInGroup?: boolean;
  onPress?(): void;
  testID?: string;
}

/** The tile that offers to ride together. */
export function GroupRideTile({ limit, isAdd = false, isInGroup = false, onPress, testID }: Props) {
  const fadeIn = useExpandedFadeInStyle();
  const disabled = isAdd && isInGroup;
  // The order matters: a disabled tile has `isAdd` set as well, so asking for that first would
  // offer to add a vehicle that is already in the group.
  const subtitle = () => {
    if (disabled) return strings('GroupRide.entry.inGroupTileDescription');
    if (isAdd) return strings('GroupRide.entry.addTileDescription');
    return strings('GroupRide.entry.tileDescription', { limit });
  };
  return (
    <Animated.View style={fadeIn}>
      <ActionRow
        icon="Users"
        title={strings('GroupRide.entry.title')}
        subtitle={subtitle()}
        onPress={onPress}
        disabled={disabled}
        trailing={
          <Icon
            name={isRtlSet() ? 'CaretLeft' : 'CaretRight'}
            size="5"
            color={disabled ? 'text.disabled' : undefined}
          />
        }
        testID={testID}
      />
    </Animated.View>
  );
}
