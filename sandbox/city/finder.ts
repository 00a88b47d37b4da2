/*
 * Searches the city by typed words and finds a result again by its id. `allEntries` gathers
 * places, postcodes, stations, points of interest and named streets into one list, built at the
 * first use and then kept. `find` matches and scores these entries, and `asFound` turns the best
 * into results. House numbers are not in the list: they are worked out from a street entry when
 * one is typed. An id holds the entry's index and the number, which is all that `findById` needs.
 */
import type { LngLat } from '../../src/foundation/records';
import { doorOf, lastNumber } from './addresses';
import { distance, type Point, pointAlong } from './geometry';
import { pointsOfInterest } from './life';
import { CITY_NAME, places, railwayStations } from './plan';
import { toLngLat, toPoint } from './position';
import { placeAt, town } from './town';

type FindType = 'place' | 'locality' | 'postcode' | 'street' | 'address' | 'poi';

export interface Found {
  id: string;
  type: FindType;
  name: string;
  /** The name in other languages, where people there have another one for it. */
  localNames?: Record<string, string>;
  number?: number;
  street?: string;
  postcode: string;
  district: string;
  icon?: string;
  position: LngLat;
}

interface Entry extends Omit<Found, 'id' | 'position'> {
  at: Point;
  words: string[];
  street?: string;
  /**
   * Index in `town().streets`. Only street entries have it, and only they accept a house number.
   */
  streetIndex?: number;
}

/**
 * Splits accents from their letters and drops them, so "Café Lantern" becomes "cafe" and "lantern"
 * and can be typed without the accent.
 */
const wordsOf = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean);

/**
 * The keys have to equal an entry's name exactly. The translations become search words too, which
 * is how "rathaus" finds the Town Hall.
 */
const otherLanguages: Record<string, Record<string, string>> = {
  'Town Hall': { de: 'Rathaus', fr: 'Hôtel de ville', es: 'Ayuntamiento', nl: 'Stadhuis' },
  'Fernwick Central': { de: 'Fernwick Hauptbahnhof', fr: 'Gare centrale de Fernwick' },
  'General Hospital': { de: 'Allgemeines Krankenhaus', fr: 'Hôpital général' },
  'Old Town': { de: 'Altstadt', fr: 'Vieille ville', es: 'Casco antiguo' },
};

let entries: Entry[] | undefined;

function allEntries(): Entry[] {
  if (entries) return entries;
  const entry = (type: FindType, name: string, at: Point, more: Partial<Entry> = {}): Entry => {
    const { postcode, name: district } = placeAt(at);
    const localNames = otherLanguages[name];
    const words = [name, ...Object.values(localNames ?? {}), district, postcode, CITY_NAME].flatMap(wordsOf);
    // `more` comes last, so a postcode given there replaces the one from `placeAt`.
    return { type, name, localNames, postcode, district, at, words, ...more };
  };
  // The order is part of every id: an entry added in the middle makes earlier ids after it point
  // to something else.
  entries = [
    ...places.map(({ name, at, kind, postcode }) =>
      entry(kind === 'city' ? 'place' : 'locality', name, at, { postcode }),
    ),
    ...places.map(({ postcode, at }) => entry('postcode', postcode, at, { postcode })),
    ...railwayStations.map(({ name, at }) =>
      entry('poi', name.startsWith(CITY_NAME) ? name : `${name} Station`, at, { icon: 'rail' }),
    ),
    ...pointsOfInterest().map(({ name, at, icon }) => entry('poi', name, at, { icon })),
    ...town().streets.flatMap(({ name, kind, line, length }, streetIndex) =>
      name && kind !== 'motorway'
        ? [entry('street', name, pointAlong(line, length / 2).point, { street: name, streetIndex })]
        : [],
    ),
  ];
  return entries;
}

const ORDER: FindType[] = ['place', 'locality', 'poi', 'street', 'address', 'postcode'];

/** Finds places whose words begin as the typed ones do, the best known and nearest first. */
export function find(
  text: string,
  options: { types?: string[]; near?: LngLat; limit?: number } = {},
): Found[] {
  const typed = wordsOf(text);
  if (!typed.length) return [];
  const near = options.near && toPoint(options.near);
  const allows = (type: FindType) =>
    !options.types?.length ||
    options.types.includes(type) ||
    // A search for addresses also finds streets: the number may not be typed yet.
    (type === 'street' && options.types.includes('address'));
  const found: { entry: Entry; index: number; number?: number; score: number }[] = [];
  allEntries().forEach((entry, index) => {
    let number: number | undefined;
    // Each typed word has to begin one of the entry's words. On a street, one word may instead be
    // a house number that exists there; "24b" counts as 24.
    const fits = typed.every((word) => {
      if (entry.words.some((own) => own.startsWith(word))) return true;
      if (entry.streetIndex === undefined || number || !/^\d+[a-z]?$/.test(word)) return false;
      number = Number.parseInt(word, 10);
      return number > 0 && number <= lastNumber(town().streets[entry.streetIndex]);
    });
    if (!fits || !allows(number ? 'address' : entry.type)) return;
    // Words that start with a digit are left out, so a house number does not spoil the comparison
    // with the street's name.
    const begins = wordsOf(entry.name)
      .join(' ')
      .startsWith(typed.filter((word) => !/^\d/.test(word)).join(' '));
    const away = near ? distance(near, entry.at) / 1000 : 0;
    // Lower is better. Type and distance add up to 27 at most, so a name that begins as typed
    // beats any that does not. One step in `ORDER` weighs as much as 3 km: a point of interest 2
    // km away scores 6 + 2 = 8, a street at 500 m 9.5.
    found.push({
      entry,
      index,
      number,
      score: (begins ? 0 : 40) + ORDER.indexOf(entry.type) * 3 + Math.min(away, 12),
    });
  });
  return found
    .sort((a, b) => a.score - b.score)
    .slice(0, options.limit ?? 5)
    .map(({ entry, index, number }) => asFound(entry, index, number));
}

function asFound({ at, words: _words, streetIndex, ...entry }: Entry, index: number, number?: number): Found {
  const id = Buffer.from(`fernwick.${index}.${number ?? ''}`).toString('base64url');
  if (!number || streetIndex === undefined) return { ...entry, id, position: toLngLat(at) };
  const door = doorOf(town().streets[streetIndex], number);
  // Looked up again at the door, because the entry's own district is that of the street's middle.
  const { postcode, name: district } = placeAt(door);
  return {
    ...entry,
    id,
    type: 'address',
    name: `${entry.name} ${number}`,
    number,
    postcode,
    district,
    position: toLngLat(door),
  };
}

export function findById(id: string): Found | undefined {
  // An id of another form gives no match and ends in undefined. The number is empty for anything
  // but a house; it then becomes 0 and is passed on as undefined.
  const [, index, number] = /^fernwick\.(\d+)\.(\d*)$/.exec(Buffer.from(id, 'base64url').toString()) ?? [];
  const entry = index && allEntries()[Number(index)];
  return entry ? asFound(entry, Number(index), Number(number) || undefined) : undefined;
}
