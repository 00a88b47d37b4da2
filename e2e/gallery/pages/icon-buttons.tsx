/*
 * Shows icon buttons in each variant and size, and the control stacks that group such buttons. The
 * variants and sizes come from the design system's own objects, so the page follows when these
 * grow.
 */
import { ControlStack, IconButton, IconButtonSize, IconButtonVariant } from '#/design';
import { Sample } from '../gallery';

/**
 * Spread into each button and stack item. Since it comes first, a prop written after it would win.
 * The key is passed separately, as React wants it outside a spread.
 */
const label = { accessibilityLabel: 'Find me', onPress: () => {} };

export default function IconButtons() {
  // The two stacks show both directions: one with direction left at its default, one horizontal.
  // The first holds a plain, an active and a disabled item.
  return (
    <>
      {Object.values(IconButtonVariant).map((variant) => (
        <Sample key={variant} name={`${variant}: plain, active, disabled`}>
          <IconButton {...label} icon="Crosshair2Line" variant={variant} />
          <IconButton {...label} icon="Crosshair2Line" variant={variant} isActive />
          <IconButton {...label} icon="Crosshair2Line" variant={variant} disabled />
        </Sample>
      ))}
      <Sample name="sizes">
        {Object.values(IconButtonSize).map((size) => (
          <IconButton {...label} key={size} icon="Plus" size={size} />
        ))}
      </Sample>
      <Sample name="control stacks">
        <ControlStack size="large">
          <ControlStack.Item {...label} icon="Crosshair2Line" />
          <ControlStack.Item {...label} icon="Users" isActive />
          <ControlStack.Item {...label} icon="Info" disabled />
        </ControlStack>
        <ControlStack direction="horizontal">
          <ControlStack.Item {...label} icon="Plus" />
          <ControlStack.Item {...label} icon="SubtractLine" />
        </ControlStack>
      </Sample>
    </>
  );
}
