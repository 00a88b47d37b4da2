/** The icon colour of every control that floats over the map. */
export const MAP_CONTROL_ICON_COLOR = 'button.base';
