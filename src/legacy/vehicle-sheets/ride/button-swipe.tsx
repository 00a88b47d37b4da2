import { useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { Icon } from '#/components/icon-font';
import { Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { labelOn } from '#/design/tokens/colors';
import { checkIfValueIsHexColor, hexColorToRgbA } from '#/foundation/colors';
import { LeftToRight } from '#/platform/locales';
import { type Bounds, Draggable } from './draggable';

interface ButtonSwipeProps {
  /** Which way the button stands. Only the owner changes that; by itself the knob always goes back. */
  swipeOn?: boolean;
  onToggleSwipe?(isOn: boolean): void;
  disabled?: boolean;
  swipeOnText?: string;
  swipeOffText?: string;
  inProgressText?: string;
  /** "#0a0" or "#00aa00". */
  swipeOnColor?: string;
  swipeOffColor?: string;
  swipeOnIcon?: string;
  swipeOffIcon?: string;
  iconSize?: number;
  iconColor?: string;
  showArrows?: boolean;
  numberOfArrows?: number;
  /** The opacity of the text while a finger is on the knob. */
  draggingOpacity?: number;
  containerBackgroundOpacity?: number;
  customContainerStyles?: StyleProp<ViewStyle>;
  customArrowsContainerStyles?: StyleProp<ViewStyle>;
  customMainTextStyles?: StyleProp<TextStyle>;
  customInProgressTextStyles?: StyleProp<TextStyle>;
}

/** The rider has pulled the knob past the middle of its way. */
export function isPulledOver(isOn: boolean, { left, right }: Pick<Bounds, 'left' | 'right'>, width: number) {
  const travel = width - (right - left);
  if (travel <= 0) return false;
  return isOn ? left / travel > 0.5 : left / travel < 0.5;
}

/** The width that the sheet keeps free at both sides together. */
const MARGINS = 32;

/** A button that takes a deliberate pull, so that nothing happens by a touch in the pocket. */
export function ButtonSwipe({
  swipeOn = true,
  onToggleSwipe,
  disabled = false,
  swipeOnText = '',
  swipeOffText = '',
  inProgressText = '',
  swipeOnColor = Colors.colors.SUCCESS,
  swipeOffColor = Colors.colors.DANGER,
  swipeOnIcon = 'arrows-right-long',
  swipeOffIcon = 'arrows-left-long',
  iconSize = 20,
  iconColor = Colors.colors.WHITE,
  showArrows = true,
  numberOfArrows = 5,
  draggingOpacity = 0.2,
  containerBackgroundOpacity = 0.1,
  ...custom
}: ButtonSwipeProps) {
  const { width: windowWidth } = useWindowDimensions();
  const [isDragging, setDragging] = useState(false);
  const width = windowWidth - MARGINS;
  const { SUCCESS, DANGER } = Colors.colors;
  const color =
    checkIfValueIsHexColor(swipeOn ? swipeOnColor : swipeOffColor) || (swipeOn ? SUCCESS : DANGER);
  const text = swipeOn ? swipeOnText : swipeOffText;
  const toggle = () => onToggleSwipe?.(!swipeOn);
  const arrows = showArrows && (
    <View
      style={[
        styles.arrows,
        swipeOn ? styles.afterText : styles.beforeText,
        custom.customArrowsContainerStyles,
      ]}
    >
      {Array.from({ length: numberOfArrows }, (_, index) => (
        <Icon
          // biome-ignore lint/suspicious/noArrayIndexKey: arrows are all alike
          key={index}
          name={swipeOn ? 'right-arrow' : 'left-arrow'}
          size={12}
          color={color}
          style={{ opacity: 1 - index / numberOfArrows }}
        />
      ))}
    </View>
  );
  return (
    // The knob's way is counted from the left in every language.
    <LeftToRight
      style={[
        styles.bar,
        { width: 0.8 * windowWidth, backgroundColor: hexColorToRgbA(color, containerBackgroundOpacity) },
        custom.customContainerStyles,
      ]}
    >
      {!disabled && (
        <Draggable
          x={0}
          y={4}
          minX={0}
          maxX={width}
          minY={4}
          maxY={4}
          renderSize={62}
          snapTo={swipeOn ? 'start' : 'end'}
          onDrag={() => setDragging(true)}
          onDragRelease={(_event, _gesture, bounds) => {
            setDragging(false);
            if (isPulledOver(swipeOn, bounds, width)) toggle();
          }}
          onShortPressRelease={toggle}
          pressableProps={{ accessibilityRole: 'button', accessibilityLabel: text }}
        >
          <View style={[styles.knob, { backgroundColor: color }]}>
            <Icon
              name={swipeOn ? swipeOnIcon : swipeOffIcon}
              size={iconSize}
              color={labelOn(color, iconColor)}
            />
          </View>
        </Draggable>
      )}
      {!swipeOn && arrows}
      {disabled ? (
        <Text style={[styles.text, styles.inProgress, { color: ink() }, custom.customInProgressTextStyles]}>
          {inProgressText}
        </Text>
      ) : (
        <Text
          style={[
            styles.text,
            swipeOn ? styles.besideStart : styles.besideEnd,
            { color: ink(), opacity: isDragging ? draggingOpacity : 1 },
            custom.customMainTextStyles,
          ]}
        >
          {text}
        </Text>
      )}
      {swipeOn && arrows}
    </LeftToRight>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 55,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderRadius: 8,
    paddingHorizontal: 20,
  },
  knob: {
    width: 52,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    marginHorizontal: 5,
  },
  arrows: { width: 70, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  afterText: { marginLeft: 20 },
  beforeText: { marginRight: 20 },
  text: { flex: 1, fontSize: 16, lineHeight: 20, fontWeight: '500' },
  besideStart: { marginLeft: 50 },
  besideEnd: { marginRight: 50, textAlign: 'right' },
  inProgress: { marginHorizontal: 80, textAlign: 'center' },
});
