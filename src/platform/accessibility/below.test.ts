/*
 * Checks `closeOffBelow` without a browser or a phone, on plain objects that carry just the
 * members it reads: box, parent and previous sibling. A set plays the lock, so the test can see
 * what is closed and in which order.
 */
import { closeOffBelow } from './below';

interface Part {
  name: string;
  top: number;
  bottom: number;
  parts?: Part[];
}

/** A page of parts that know their places, as those of browsers and phones do. */
function build({ parts = [], ...part }: Part, parentElement?: unknown): Record<string, unknown> {
  const element: Record<string, unknown> = { ...part, parentElement, getBoundingClientRect: () => part };
  let previousElementSibling: unknown;
  // Linked from first to last: the first part keeps an undefined sibling, which ends the walk
  // backwards.
  element.parts = parts.map((one) => {
    const drawn = build(one, element);
    drawn.previousElementSibling = previousElementSibling;
    previousElementSibling = drawn;
    return drawn;
  });
  return element;
}

/**
 * With one box for all, every parent counts as covered, and only the order in the page decides.
 */
const whole = { top: 0, bottom: 800 };

test('a sheet closes off what it covers and no more, and opens only that again', () => {
  const closed = new Set<unknown>();
  const page = build({
    ...whole,
    name: 'page',
    parts: [
      { ...whole, name: 'map' },
      { ...whole, name: 'list that waits' },
      {
        ...whole,
        name: 'sheets',
        parts: [
          { ...whole, name: 'first' },
          { ...whole, name: 'second' },
        ],
      },
      { ...whole, name: 'message on top' },
    ],
  });
  const [map, waiting, sheets] = page.parts as Record<string, unknown>[];
  const [first, second] = sheets!.parts as Element[];
  closed.add(waiting);
  const lock = {
    isClosed: (part: Element) => closed.has(part),
    turn: (part: Element, isClosed: boolean) => void (isClosed ? closed.add(part) : closed.delete(part)),
  };
  const open = closeOffBelow(second as Element, lock);
  // From `second` the walk meets `first`, then climbs to `sheets` and meets the waiting list,
  // closed already, and `map`.
  expect([...closed]).toEqual([waiting, first, map]);
  open();
  expect([...closed]).toEqual([waiting]);
});
