/** For a step that runs again and again: tells whether its inputs differ, as text, from the last time. */
export function createChangeGate() {
  let last: string | null = null;
  return (values: unknown[]) => {
    const next = values.map(String).join('|');
    if (next === last) return false;
    last = next;
    return true;
  };
}
