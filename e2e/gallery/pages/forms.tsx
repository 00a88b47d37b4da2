/*
 * Shows the form parts: phone fields, a code field with cells drawn by this page, consent switches
 * and the status bars of a step. The state lives in Forms, so typing and switching take effect on
 * the page. Forms is rendered inside Operator.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { BlinkingCursor, CodeField } from '#/components/code-field';
import { StatusBar, SwitchRow } from '#/components/forms';
import { Text } from '#/components/legacy';
import { PhoneField } from '#/components/phone-field';
import { Colors } from '#/design/theming/legacy-palette';
import { Sample } from '../gallery';
import { Operator } from '../operator';

const nothing = () => {};
/**
 * Keeps the digits of the code cells in one shared style object; "as const" keeps textAlign a
 * literal, which the style type demands.
 */
const digit = { fontSize: 28, lineHeight: 40, textAlign: 'center' } as const;

function Forms() {
  // Filled by the first phone field and printed below both, so what the field reports to onChange
  // can be read on the page. The second field reports to an empty handler.
  const [number, setNumber] = useState('');
  // Two of six digits are given, so filled and empty cells show side by side. A cell draws the
  // blinking cursor only while it is focused and has no symbol.
  const [code, setCode] = useState('48');
  // Drives both switches: the second shows the opposite of the first and has an empty handler, so
  // it changes only when the first does.
  const [isOn, setIsOn] = useState(true);
  return (
    <>
      <Sample name="phone number" stacked>
        <PhoneField label="Phone" initialCountry="at" onChange={setNumber} placeholder="Your phone number" />
        <PhoneField label="Phone" initialCountry="at" initialValue="+4915112345678" onChange={nothing} />
        <Text>{number}</Text>
      </Sample>
      <Sample name="code" stacked>
        <CodeField
          label="Code"
          length={6}
          value={code}
          onChange={setCode}
          style={{ gap: 8 }}
          renderCell={({ symbol, isFocused }) => (
            <View style={{ width: 40, height: 44, borderBottomWidth: 2, borderColor: Colors.colors.ACTIVE }}>
              {isFocused && !symbol ? <BlinkingCursor /> : <Text style={digit}>{symbol}</Text>}
            </View>
          )}
        />
      </Sample>
      <Sample name="consent" stacked>
        <SwitchRow
          value={isOn}
          onValueChange={setIsOn}
          markdownText="I accept the [privacy guidelines of the operator](https://operator.example)"
        />
        <SwitchRow value={!isOn} onValueChange={nothing} markdownText="News and offers" />
      </Sample>
      <Sample name="the foot of a step" stacked>
        <StatusBar lengthDots={2} active={1} />
        <StatusBar lengthDots={3} active={2} disabled={false} skippable onSkip={nothing} press={nothing} />
        <StatusBar disabled={false} inProgress />
      </Sample>
    </>
  );
}

export default () => (
  <Operator>
    <Forms />
  </Operator>
);
