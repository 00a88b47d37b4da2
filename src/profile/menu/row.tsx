/*
 * Wraps the older `NavigationItem` as a row of the side menu, with the current palette, a title of
 * up to two lines and an optional icon; other props pass through unchanged.
 */
import type { ReactNode } from 'react';
import { Icon } from '#/components/icon-font';
import { NavigationItem } from '#/components/legacy';
import { Colors } from '#/design/theming/legacy-palette';

interface MenuRowProps {
  title?: string;
  icon?: string;
  iconColor?: string;
  titleColor?: string;
  rightIcon?: string;
  onPress(): void;
  testID?: string;
  /** What lies over the icon. */
  children?: ReactNode;
}

/**
 * `children` are drawn just where there is an `icon`; without one they are dropped.
 */
export const MenuRow = ({
  icon,
  iconColor = Colors.colors.PRIMARY,
  titleColor,
  children,
  ...props
}: MenuRowProps) => (
  <NavigationItem
    {...props}
    colors={Colors.colors}
    numberOfLines={2}
    textStyles={titleColor && { color: titleColor }}
  >
    {icon && (
      <>
        {children}
        <Icon name={icon} size={20} color={iconColor} />
      </>
    )}
  </NavigationItem>
);
