/** The kit of the booking and profile screens, drawn in the app's own theme (design/theming/state). */
export { ActivityIndicator } from './activity-indicator';
export { Button, type ButtonProps } from './button';
export { Chip, type ChipProps } from './chip';
export type { ColorName, ColorToken } from './colors';
export { Dot } from './dot';
export { Icon, type IconSize, IconSizes } from './icon';
export { IconButton } from './icon-button';
export { Text, type TextProps } from './text';
export { TextArea } from './text-area';
export { TextField, type TextFieldProps } from './text-field';
export { getTheme, NightContext, useTheme, useThemedStyles } from './theme';
