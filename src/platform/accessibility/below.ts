/** How a platform closes a part of its page to screen readers and keyboards. */
interface Lock {
  isClosed(part: Element): boolean;
  turn(part: Element, isClosed: boolean): void;
}

/**
 * Closes off what the place covers until the returned function is called. What stands after the place in the
 * page lies above it.
 */
export function closeOffBelow(place: Element, { isClosed, turn }: Lock) {
  const { top, bottom } = place.getBoundingClientRect();
  const isCovered = (part: Element) => {
    const area = part.getBoundingClientRect();
    return area.top > top - 1 && area.bottom < bottom + 1;
  };
  const below: Element[] = [];
  for (let part = place; part.parentElement && isCovered(part.parentElement); part = part.parentElement) {
    for (let one = part.previousElementSibling; one; one = one.previousElementSibling) {
      if (!isClosed(one)) below.push(one);
    }
  }
  for (const part of below) turn(part, true);
  return () => {
    for (const part of below) turn(part, false);
  };
}
