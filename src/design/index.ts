/** The design system's one entry point. The operator's colours for the older kits are in `theming/`. */
export { Accordion, useAccordionContext } from './accordion';
export { ActionBar } from './action-bar';
export { Banner } from './banner';
export { Button, ButtonSize, ButtonVariant } from './button';
export { Card, CardVariant } from './card';
export { Checkbox } from './checkbox';
export { Chip, ChipColor, ChipSize, ChipVariant } from './chip';
export { Container, ListContainer } from './containers';
export { ControlStack } from './control-stack';
export { Figure } from './figure';
export { GenericList, type GenericListProps } from './generic-list';
export { Icon, type IconProps } from './icon';
export {
  buildIconButtonSizes,
  IconButton,
  IconButtonSize,
  IconButtonVariant,
} from './icon-button';
export { IconName } from './icons/paths';
export { Image, Picture } from './image';
export { Input } from './input';
export { TranslationsProvider } from './kit-texts';
export { ListRow, SkeletonRows } from './list-row';
export { FlashList, FlatList } from './lists';
export { Loader, Spinner } from './loaders';
export type { ParseRule } from './parse-text';
export { ParsedText } from './parsed-text';
export { Carousel, type CarouselHandle } from './photos/carousel';
export { ImageViewer } from './photos/image-viewer';
export {
  PressableWithRipple,
  PressableWithScale,
  type PressableWithScaleProps,
} from './pressables';
export { Radio } from './radio';
export { ReadMore } from './read-more';
export { Section } from './section';
export { Skeleton } from './skeleton';
export { EmptyState, FailureState } from './states';
export { StyleSheet, useStyles } from './style-sheet';
export { TabBar } from './tab-bar';
export { Text, type TextProps } from './text';
export {
  ThemeContext,
  ThemeProvider,
  useColorScheme,
  useTheme,
  useThemeOptions,
} from './theme-provider';

export { ToastProvider, useToast } from './toasts/toast-provider';
export { Toggle } from './toggle';
export type { Color, TextVariant } from './token-paths';
export { getContrastingTextColor } from './tokens/colors';

export { palette } from './tokens/palette';
export type { ColorScheme } from './tokens/theme-colors';
