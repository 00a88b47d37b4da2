import { type Context, useContext } from 'react';

/** What a compound component's root tells its parts. A part outside its root is a mistake of the screen. */
export function useFamilyContext<Value>(context: Context<Value | null>, family: string): Value {
  const value = useContext(context);
  if (!value) throw new Error(`${family}.* components must be used within ${family}.Root`);
  return value;
}
