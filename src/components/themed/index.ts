/** The kit of the booking and profile screens, drawn in the app's own theme (design/theming/state). */
export { ActivityIndicator } from './activity-indicator';
export { Button } from './button';
export { Chip, type ChipProps } from './chip';

export { Dot } from './dot';
export { Icon, type IconSize } from './icon';
export { IconButton } from './icon-button';
export { Text } from './text';
export { TextArea } from './text-area';
export { TextField } from './text-field';
export { NightContext, useTheme, useThemedStyles } from './theme';
