import { glyphs } from '#assets/icons/glyphs.json';
import type { IconName as Name } from './names';

/** Turns an icon's name in the operators' settings into ours: "air-conditioning" into "AirConditioning". */
const pascalCase = (name: string) =>
  name
    .split(/[-_\s]+/)
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join('');

/** The icons that `Icon` draws: the drawings of the icon font, each as outlines on a square of 1000. */
export const IconName = Object.fromEntries(
  glyphs.map(({ css, svg }) => [pascalCase(css), svg.path]),
) as Record<Name, string>;
export type IconName = Name;
