/** The design system's one entry point. The operator's colours for the older kits are in `theming/`. */
/** @public */
export { Accordion, AccordionContext, useAccordionContext } from './accordion';
export { ActionBar } from './action-bar';
/** @public */
export { Banner, BannerContext, useBannerContext } from './banner';
export { Button, ButtonSize, ButtonVariant } from './button';
/** @public */
export { Card, CardContext, CardVariant, useCardContext } from './card';
export { Checkbox } from './checkbox';
export { Chip, ChipColor, ChipSize, ChipVariant } from './chip';
export { Container, ListContainer } from './containers';
/** @public */
export {
  ControlStack,
  ControlStackContext,
  ControlStackDirection,
  useControlStackContext,
} from './control-stack';
export { Figure } from './figure';
export { GenericList, type GenericListProps } from './generic-list';
export { Icon, type IconProps } from './icon';
/** @public */
export {
  buildIconButtonSizes,
  buildIconButtonVariants,
  IconButton,
  IconButtonSize,
  IconButtonVariant,
} from './icon-button';
export { IconName } from './icons/paths';
export { Image, Picture } from './image';
export { Input } from './input';
/** @public */
export { TranslationsProvider, useTranslations } from './kit-texts';
export { ListRow, SkeletonRows } from './list-row';
export { FlashList, FlatList } from './lists';
export { BikeLoader, Loader, Spinner } from './loaders';
/** @public */
export { DEFAULT_PARSE_SHAPE, type ParseRule } from './parse-text';
export { ParsedText } from './parsed-text';
export { Carousel, type CarouselHandle } from './photos/carousel';
export { ImageViewer } from './photos/image-viewer';
/** @public */
export {
  AnimatedPressable,
  PressableWithRipple,
  PressableWithScale,
  type PressableWithScaleProps,
  withAnimatedStyle,
} from './pressables';
export { Radio } from './radio';
export { ReadMore } from './read-more';
export { Section } from './section';
/** @public */
export { Skeleton, SkeletonContext, useSkeletonContext } from './skeleton';
export { StatRow } from './stat-row';
export { EmptyState, FailureState } from './states';
export { StyleSheet, useStyles } from './style-sheet';
export { TabBar } from './tab-bar';
export { Text, type TextProps } from './text';
export type { DesignTheme } from './theme';
export {
  ThemeContext,
  ThemeProvider,
  useColorScheme,
  useTheme,
  useThemeOptions,
} from './theme-provider';
/** @public */
export { ToastActionType, ToastType } from './toasts/store';
/** @public */
export { TOAST_MAX_VISIBLE, Toast } from './toasts/toast';
/** @public */
export { ToastContext, ToastProvider, useToast } from './toasts/toast-provider';
export { Toggle } from './toggle';
export type { Color, TextVariant } from './token-paths';
/** @public */
export {
  addColorTransparency,
  generateSemanticColor,
  getContrastingTextColor,
  type SemanticColor,
} from './tokens/colors';
/** @public */
export { FontWeight } from './tokens/metrics';
/** @public */
export { brand, palette } from './tokens/palette';
/** @public */
export {
  type ColorScheme,
  type ColorSchemeMap,
  createThemeColors,
  type ThemeColors,
  type WhiteLabelColors,
} from './tokens/theme-colors';
/** @public */
export { createTypography } from './typography';
