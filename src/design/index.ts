/** The design system's one entry point. The operator's colours for the older kits are in `theming/`. */
export { Accordion, AccordionContext, useAccordionContext } from './accordion';
export { ActionBar } from './action-bar';
export { Banner, BannerContext, useBannerContext } from './banner';
export { Button, type ButtonProps, ButtonSize, ButtonVariant } from './button';
export { Card, CardContext, CardVariant, useCardContext } from './card';
export { Checkbox } from './checkbox';
export { Chip, ChipColor, type ChipProps, ChipSize, ChipVariant } from './chip';
export { Container, ListContainer } from './containers';
export {
  ControlStack,
  ControlStackContext,
  ControlStackDirection,
  useControlStackContext,
} from './control-stack';
export { Figure } from './figure';
export { GenericList, type GenericListProps } from './generic-list';
export { Icon, type IconProps } from './icon';
export {
  buildIconButtonSizes,
  buildIconButtonVariants,
  IconButton,
  type IconButtonProps,
  IconButtonSize,
  IconButtonVariant,
} from './icon-button';
export { IconName } from './icons/paths';
export { Image, type ImageProps } from './image';
export { Input } from './input';
export { type KitTexts, TranslationsProvider, useTranslations } from './kit-texts';
export { ListRow, type ListRowProps, SkeletonRows } from './list-row';
export { FlashList, FlatList } from './lists';
export { BikeLoader, Loader, Spinner } from './loaders';
export { DEFAULT_PARSE_SHAPE, type ParseRule } from './parse-text';
export { ParsedText } from './parsed-text';
export { Carousel, type CarouselHandle } from './photos/carousel';
export { ImageViewer } from './photos/image-viewer';
export {
  AnimatedPressable,
  PressableWithRipple,
  PressableWithScale,
  type PressableWithScaleProps,
  withAnimatedStyle,
} from './pressables';
export { Radio } from './radio';
export { ReadMore } from './read-more';
export { Section, SectionHeader } from './section';
export { Skeleton, SkeletonContext, useSkeletonContext } from './skeleton';
export { StatRow } from './stat-row';
export { EmptyState, FailureState } from './states';
export { StyleSheet, useStyles } from './style-sheet';
export { TabBar, type TabBarItem } from './tab-bar';
export { Text, type TextProps } from './text';
export type { DesignTheme } from './theme';
export {
  ThemeContext,
  type ThemeContextValue,
  type ThemeOptions,
  ThemeProvider,
  useColorScheme,
  useTheme,
  useThemeOptions,
} from './theme-provider';
export { ToastActionType, type ToastOptions, ToastType } from './toasts/store';
export { TOAST_MAX_VISIBLE, Toast } from './toasts/toast';
export { ToastContext, ToastProvider, useToast } from './toasts/toast-provider';
export { Toggle } from './toggle';
export type { Color, TextVariant } from './token-paths';
export {
  addColorTransparency,
  generateSemanticColor,
  getContrastingTextColor,
  type SemanticColor,
} from './tokens/colors';
export { FontWeight, type SpacingKey } from './tokens/metrics';
export { brand, palette } from './tokens/palette';
export {
  type ColorScheme,
  type ColorSchemeMap,
  createThemeColors,
  type ThemeColors,
  type WhiteLabelColors,
} from './tokens/theme-colors';
export { createTypography, type TypeScaleEntry } from './typography';
