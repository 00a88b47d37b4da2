import { StyleSheet } from 'react-native';
import { type LegacyPalette, staticColors } from '#/design/theming/legacy-palette';

/** @public */
export const Fonts = { TITLE: 'System', BODY: 'System' } as const;

/** Styles of the bar over a screen, and of what stands in it. */
export function Theme(colors: LegacyPalette = staticColors) {
  return StyleSheet.create({
    headerStyle: {
      backgroundColor: colors.BACKGROUND,
      borderBottomWidth: 0,
      elevation: 0,
      shadowColor: 'transparent',
    },
    headerBackButton: { marginHorizontal: 20, alignSelf: 'center' },
    /** Turns the icon "plus" into a cross. */
    plusIconContainer: { transform: [{ rotate: '45deg' }] },
    /**
     * The title has padding for Arabic letters: they reach below the line, and what leaves the text's own box
     * is cut off.
     */
    headerTitle: { fontSize: 18, lineHeight: 22, paddingVertical: 6, fontWeight: '700' },
  });
}
