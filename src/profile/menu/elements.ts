import type { MenuElement } from '#/backend/settings/tenant-settings';
import { checkIfValueIsHexColor } from '#/foundation/colors';

/** An entry of the menu, or one of the rider's statistics, as operators can move and draw it in their own way. */
export interface Arrangeable {
  element: string;
  index: number;
  iconName: string;
  iconColor?: string;
}

/**
 * The list without gaps. Operators write these lists by hand, and the menu belongs to every screen: a slip must
 * not end the app.
 */
export const listOf = <Item>(value: Item[] | null | undefined): Item[] =>
  Array.isArray(value) ? value.filter(Boolean) : [];

export const arrange = <Item extends Arrangeable>(items: Item[], wishes?: MenuElement[]): Item[] =>
  items.map((item) => {
    const wish = listOf(wishes).find(({ element }) => element === item.element);
    const { index, iconName, iconColor } = wish ?? {};
    return {
      ...item,
      index: typeof index === 'number' ? index : item.index,
      iconName: iconName || item.iconName,
      iconColor: checkIfValueIsHexColor(iconColor) || item.iconColor,
    };
  });

export const inOrder = <Item extends { index?: number }>(items: Item[]) =>
  [...items].sort((one, other) => (one.index ?? 0) - (other.index ?? 0));
