/*
 * Offers a choice of country and saves it, allowing an empty one where the field isn't required.
 */
import { useState } from 'react';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { CountryField } from '#/components/countries/field';
import { useAppSelector } from '#/foundation/store';
import { EditorFrame, type EditorProps } from './frame';

export function CountryEditor({ required, onSave }: EditorProps) {
  const stored = useAppSelector(selectCustomer).country;
  const { countryInit } = useAppSelector(selectMainSettings);
  // The stored country wins over the configured one, and `||` passes over empty texts too. Later
  // changes in the store don't replace the rider's choice.
  const [country, setCountry] = useState(stored || countryInit || '');
  return (
    <EditorFrame canSave={Boolean(country) || !required} onSave={() => onSave({ country })}>
      <CountryField country={country} onChange={setCountry} />
    </EditorFrame>
  );
}
