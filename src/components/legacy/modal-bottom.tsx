import { type PropsWithChildren, useState } from 'react';
import { type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Colors } from '#/design/theming/legacy-palette';
import { isVisibleOn } from '#/design/tokens/colors';
import { strings } from '#/foundation/texts/translations';
import { Icon } from '../icon-font';
import { ButtonSubmit } from './button-submit';
import { ink } from './ink';
import { ModalBox, type ModalBoxProps } from './modal-box';
import { ScrollHintView } from './scroll-hint-view';
import { TextComponent } from './text';

type BoxProps = Omit<ModalBoxProps, 'onClosed' | 'backdropColor' | 'backdropOpacity' | 'style'>;

interface ModalBottomProps extends BoxProps {
  isOpen?: boolean;
  /** Called when the rider has closed the dialog. Its owner answers by setting `isOpen` to false. */
  closeModal?(): void;
  backdropOpacity?: number;
  backdropTransparent?: boolean;
  customBackdropColor?: string;
  hasModalIndicator?: boolean;
  modalIndicatorTestID?: string;
  customModalIndicatorStyles?: StyleProp<ViewStyle>;
  useCloseIcon?: boolean;
  /** A note above the button. */
  buttonSectionText?: string;
  hasButton?: boolean;
  buttonText?: string;
  buttonOnPress?(): void;
  buttonDisabled?: boolean;
  buttonInProgress?: boolean;
  customButtonStyle?: StyleProp<ViewStyle>;
  hasTextButton?: boolean;
  textButtonText?: string;
  textButtonOnPress?(): void;
  /** Makes the text button blue; it is a warning, in red, otherwise. */
  isTextButtonTextActivate?: boolean;
  /** The next two take the place of the kit's own styles. */
  customModalBottomStyle?: StyleProp<ViewStyle>;
  customContainerStyle?: StyleProp<ViewStyle>;
}

/** The dialog of the older screens: it comes from the bottom edge, and the rider can swipe it away. */
export function ModalBottom({
  isOpen = false,
  closeModal,
  backdropOpacity = 0.1,
  backdropTransparent = false,
  customBackdropColor,
  hasModalIndicator = true,
  modalIndicatorTestID,
  customModalIndicatorStyles,
  useCloseIcon = false,
  buttonSectionText,
  hasButton = false,
  buttonText,
  buttonOnPress,
  buttonDisabled,
  buttonInProgress,
  customButtonStyle,
  hasTextButton = false,
  textButtonText,
  textButtonOnPress,
  isTextButtonTextActivate = false,
  customModalBottomStyle,
  customContainerStyle,
  children,
  ...box
}: PropsWithChildren<ModalBottomProps>) {
  const { bottom } = useSafeAreaInsets();
  const [room, setRoom] = useState(0);
  const [needed, setNeeded] = useState(0);
  const { BACKGROUND, BLACK_500, BLUE, GRAY_400, GRAY_700, MODAL_BACKDROP } = Colors.colors;
  if (!isOpen) return null;
  const ground = { backgroundColor: BACKGROUND };
  /** Whether the content is higher than the room for it, as on a small phone or beside an open keyboard. */
  const isTall = needed > room + 1;
  const note = buttonSectionText && ` ${buttonSectionText} `;
  return (
    <ModalBox
      {...box}
      // In a dialog that scrolls, only a swipe at its top closes it; further down it moves the content.
      swipeArea={box.swipeArea ?? (isTall ? ABOVE : undefined)}
      onClosed={closeModal}
      backdropColor={backdropTransparent ? 'transparent' : customBackdropColor || MODAL_BACKDROP}
      backdropOpacity={backdropOpacity}
      style={customModalBottomStyle ?? [styles.panel, ground]}
    >
      {hasModalIndicator && (
        <View
          style={[styles.indicator, { backgroundColor: GRAY_400 }, customModalIndicatorStyles]}
          testID={modalIndicatorTestID}
        />
      )}
      {useCloseIcon && (
        <TouchableOpacity
          accessibilityRole="button"
          accessibilityLabel={strings('PointsOfInterest.close')}
          hitSlop={7}
          onPress={closeModal}
          style={styles.close}
        >
          <Icon name="close" size={30} color={isVisibleOn(BACKGROUND, BLACK_500) ? BLACK_500 : GRAY_700} />
        </TouchableOpacity>
      )}
      <View style={[styles.shrinking, customContainerStyle ?? [styles.container, ground]]}>
        <ScrollHintView
          bounces={false}
          containerStyle={styles.shrinking}
          contentContainerStyle={styles.body}
          keyboardShouldPersistTaps="handled"
          onContentSizeChange={(_width, height) => setNeeded(height)}
          onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
          scrollEnabled={isTall}
          style={styles.scroll}
        >
          {children}
        </ScrollHintView>
        {note ? <TextComponent style={[styles.note, { color: ink(GRAY_700) }]}>{note}</TextComponent> : null}
        <View style={customButtonStyle}>
          {hasButton && (
            <ButtonSubmit
              text={buttonText}
              call={buttonOnPress}
              disabled={buttonDisabled}
              inProgress={buttonInProgress}
            />
          )}
        </View>
        {hasTextButton && (
          <TouchableOpacity accessibilityRole="button" onPress={textButtonOnPress} style={styles.textButton}>
            <TextComponent
              style={[styles.textButtonText, { color: isTextButtonTextActivate ? BLUE : '#FF0604' }]}
            >
              {textButtonText}
            </TextComponent>
          </TouchableOpacity>
        )}
      </View>
      <View style={{ height: bottom }} />
    </ModalBox>
  );
}

const ROUND = 28;
const ABOVE = 35;

const styles = StyleSheet.create({
  panel: { paddingTop: ABOVE, borderTopStartRadius: ROUND, borderTopEndRadius: ROUND },
  indicator: { position: 'absolute', top: 10, alignSelf: 'center', width: 48, height: 6, borderRadius: 3 },
  close: { position: 'absolute', top: 15, end: 20, zIndex: 1 },
  container: { paddingHorizontal: 25 },
  shrinking: { flexShrink: 1 },
  scroll: { flexGrow: 0 },
  body: { justifyContent: 'space-between' },
  note: { fontSize: 12, fontWeight: '500', lineHeight: 23, marginBottom: 50 },
  textButton: { alignSelf: 'flex-end', minHeight: 44, marginBottom: 20, paddingBottom: 10 },
  textButtonText: { fontSize: 16, fontWeight: '600' },
});
