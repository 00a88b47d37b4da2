/** Makes a function that tells whether its inputs differ, as text, from those of the last call. */
export function createChangeGate() {
  let last: string | null = null;
  return (values: unknown[]) => {
    const next = values.map(String).join('|');
    if (next === last) return false;
    last = next;
    return true;
  };
}
