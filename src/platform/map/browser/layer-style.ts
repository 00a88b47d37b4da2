/** The properties of a layer that lay out the map again when they change; all others only repaint it. */
const layout = new Set(
  `visibility symbolPlacement symbolSortKey symbolZOrder iconImage iconSize iconAnchor iconOffset iconRotate
  iconPadding iconAllowOverlap iconIgnorePlacement iconOptional iconPitchAlignment iconRotationAlignment
  textField textFont textSize textAnchor textOffset textJustify textMaxWidth textLetterSpacing textPadding
  textAllowOverlap textIgnorePlacement textOptional textPitchAlignment circleSortKey lineCap lineJoin`.split(
    /\s+/,
  ),
);

const hyphened = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** The browser's engine wants a layer's look in two lists, with hyphens in the names. */
export function splitStyle(style: object = {}) {
  const parts = { layout: {} as Record<string, unknown>, paint: {} as Record<string, unknown> };
  for (const [name, value] of Object.entries(style))
    if (value !== undefined) parts[layout.has(name) ? 'layout' : 'paint'][hyphened(name)] = value;
  return parts;
}
