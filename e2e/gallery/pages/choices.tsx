/*
 * Shows radios, checkboxes and toggles in their states. Almost all of them get fixed props, so
 * each keeps showing the state its label names; one toggle is tied to React state and can really
 * be switched.
 */
import { useState } from 'react';
import { Checkbox, Radio, Toggle } from '#/design';
import { Sample } from '../gallery';

/**
 * Controls without a visible label carry an accessibilityLabel, which is the only text that tells
 * them apart for a screen reader or a test.
 */
export default function Choices() {
  // Belongs to the toggle labelled "Agreeable" alone: its handler writes the new value here, and
  // the next render passes it back.
  const [isOn, setIsOn] = useState(false);
  // A checkbox has a third state, passed as the string "indeterminate" in place of a boolean. The
  // toggle labelled "Refusing" is the counterpart to "Agreeable": it accepts presses, but its
  // handler drops the new value and no value prop comes back.
  return (
    <>
      <Sample name="radio: off, on, disabled">
        <Radio accessibilityLabel="Off" />
        <Radio accessibilityLabel="On" selected />
        <Radio accessibilityLabel="Disabled" disabled />
        <Radio accessibilityLabel="Disabled and on" selected disabled />
        <Radio accessibilityLabel="Large" selected size={32} color="state.success.base" />
      </Sample>
      <Sample name="checkbox: off, on, mixed, disabled">
        <Checkbox accessibilityLabel="Off" />
        <Checkbox accessibilityLabel="On" checked />
        <Checkbox accessibilityLabel="Mixed" checked="indeterminate" />
        <Checkbox accessibilityLabel="Disabled" disabled />
        <Checkbox accessibilityLabel="Disabled and on" checked disabled />
        <Checkbox accessibilityLabel="Large" checked size={32} color="state.feature.base" />
      </Sample>
      <Sample name="checkbox with texts" stacked>
        <Checkbox
          checked
          label="I lead this group"
          description="Every ride of the group is paid with my card, and I answer for its riders."
          onCheckedChange={() => {}}
        />
        <Checkbox label="Send me news" onCheckedChange={() => {}} />
        <Checkbox label="Not offered here" description="Ask the operator" disabled />
      </Sample>
      <Sample name="toggle: off, on, disabled, large">
        <Toggle accessibilityLabel="Off" />
        <Toggle accessibilityLabel="On" value />
        <Toggle accessibilityLabel="Disabled" disabled />
        <Toggle accessibilityLabel="Disabled and on" value disabled />
        <Toggle accessibilityLabel="Agreeable" size={32} value={isOn} onValueChange={setIsOn} />
        <Toggle accessibilityLabel="Refusing" size={32} onValueChange={() => {}} />
      </Sample>
    </>
  );
}
