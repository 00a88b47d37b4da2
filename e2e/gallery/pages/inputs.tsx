/*
 * Shows the design system's text input with its hint, error, disabled, elevated and sized looks.
 * Nothing is stored: the values are fixed and no change handler is given.
 */
import { Icon, Input } from '#/design';
import { Sample } from '../gallery';

export default function Inputs() {
  // A disabled input is expressed as editable={false}. The five sized inputs have their size as
  // value and accessibility label, and the width of 170 keeps them small enough to share rows.
  return (
    <>
      <Sample name="plain, with a hint, with an error, disabled" stacked>
        <Input label="First name" placeholder="As on your licence" />
        <Input label="E-mail" value="rider@example.com" hint="We send the receipts there." />
        <Input label="Phone" value="0660" error="This number is too short." />
        <Input label="Country" value="Austria" editable={false} />
      </Sample>
      <Sample name="elevated, large: the map's search bar" stacked>
        <Input
          variant="elevated"
          size="large"
          placeholder="Where to?"
          LeftElement={<Icon name="Search2Line" size="5" color="icon.sub" />}
          RightElement={<Icon name="X" size="5" color="icon.soft" />}
        />
      </Sample>
      <Sample name="sizes">
        {(['xSmall', 'small', 'medium', 'large', 'xLarge'] as const).map((size) => (
          <Input
            key={size}
            accessibilityLabel={size}
            size={size}
            value={size}
            containerStyle={{ width: 170 }}
          />
        ))}
      </Sample>
    </>
  );
}
