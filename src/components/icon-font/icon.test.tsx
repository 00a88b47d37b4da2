/*
 * Holds the icon font, its glyph table and the `Icon` component to each other. The first test
 * looks up codes in the table and then reads the font's bytes to see that something is drawn for
 * them. The others compare the design system's names with their source and render single icons.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { render } from '@testing-library/react-native';
import { IconName } from '#/design/icons/paths';
import { Colors, createPalette } from '#/design/theming/legacy-palette';
import configuration from '#assets/icons/glyphs.json';
import { Icon } from './icon';

const root = join(__dirname, '../../..');

/** Names that operators' settings and the app's own tables have always known, with their codes. */
const codes = {
  user: 59407,
  'user-plus': 59406,
  solid: 59405,
  line: 59404,
  edit: 59410,
  loader: 59411,
  'down-arrow': 59413,
  'up-arrow': 59414,
  battery: 59426,
  'battery-2': 59425,
  'arrows-right-long': 59428,
  mail: 59422,
  parking: 59431,
  slash: 59432,
  walking: 59433,
  trash: 59434,
  locked: 59435,
  refresh: 59480,
  light: 59447,
  stopwatch: 59448,
  package: 59449,
  'ostrel-circle': 59450,
  'facebook-messenger': 59451,
  phone: 59452,
  clipboard: 59453,
  'battery-30%': 59454,
  collect: 59456,
  'code-scan': 59466,
  telegram: 59467,
  'telegram-2': 59468,
  'facebook-messenger-2': 59469,
  iot: 59470,
  satellite: 59471,
};

/**
 * For these only presence in the table is checked, not the code. The text starts right after the
 * backtick, because a leading blank would add an empty name.
 */
const names = `alert-triangle apple approach apps-add arrow-go-forward-fill arrow-right-circle-fill
  arrows-left-long bicycle bike bluetooth briefcase building-filled calendar camera car chademo charger chat
  check clock clock-plus close close-circle-fill cloud-off co2 coins copy credit-card critical danger direction
  docks domestic_g download driving-license electric external-link eye face-id facebook filters gbt_dc
  headphones iec_62196_t1 iec_62196_t1_combo iec_62196_t2 iec_62196_t2_combo info instagram kickscooter
  left-arrow link map map-2 map-pin more-horizontal notification pause-circle-fill pause-vehicle phone-charger
  phone-fill play-circle-fill plus power promotion question radar ride-pass right-arrow rotate-ccw route
  scooter search share shield sliders start-vehicle surcharge tailbox tavrino tesla_s unlocked user-filled
  users vector voucher wallet whatsapp x`.split(/\s+/);

/** Bytes of the outline that the font file holds for a code. */
function outlineSize(font: Buffer, code: number): number {
  // Table records start after 12 bytes and take 16 each, with the offset 8 bytes in. The tag has
  // to exist, as nothing else ends the loop.
  const table = (tag: string) => {
    for (let at = 12; ; at += 16)
      if (font.toString('latin1', at, at + 4) === tag) return font.readUInt32BE(at + 8);
  };
  const cmap = table('cmap');
  const maps = Array.from(
    { length: font.readUInt16BE(cmap + 2) },
    (_, index) => cmap + font.readUInt32BE(cmap + 8 + 8 * index),
  );
  // Format 4 maps codes by segments, kept in parallel arrays of end codes, start codes, deltas and
  // range offsets.
  const segments = maps.find((at) => font.readUInt16BE(at) === 4) as number;
  // Twice the number of segments, which is the size of one array in bytes. Adding it to `at`
  // therefore leads to the same segment in the next array; the extra 2 skips the padding after the
  // end codes.
  const length = font.readUInt16BE(segments + 6);
  for (let at = segments + 14; at < segments + 14 + length; at += 2) {
    const start = font.readUInt16BE(at + length + 2);
    if (code > font.readUInt16BE(at) || code < start) continue;
    const offset = font.readUInt16BE(at + 3 * length + 2);
    // A range offset counts from its own position in the file. For code 59407 in a segment that
    // starts at 59404, the glyph's number lies 2 * 3 = 6 bytes further on.
    const place = offset ? font.readUInt16BE(at + 3 * length + 2 + offset + 2 * (code - start)) : code;
    // Deltas work modulo 65536: 59404 with a delta of 6133 gives 65537, which is glyph 1.
    const glyph = (place + font.readUInt16BE(at + 2 * length + 2)) & 0xffff;
    const isLong = font.readUInt16BE(table('head') + 50) === 1;
    // Short tables store half of each offset, hence the doubling. An outline reaches from its own
    // entry to the next, so the difference is its size, and 0 for an empty glyph.
    const end = (index: number) =>
      isLong
        ? font.readUInt32BE(table('loca') + 4 * index)
        : 2 * font.readUInt16BE(table('loca') + 2 * index);
    return end(glyph + 1) - end(glyph);
  }
  // A code outside all segments counts as empty and so fails the minimum of 20 bytes below.
  return 0;
}

test('every known name has its code, and the font draws something for it', () => {
  const font = readFileSync(join(root, 'assets/icons/RiderIcons.ttf'));
  const table = Object.fromEntries(configuration.glyphs.map(({ css, code }) => [css, code]));
  expect(table).toMatchObject(codes);
  expect(names.filter((name) => !(name in table))).toEqual([]);
  // Two names with one code, or one name listed twice, would make the set smaller than the list.
  expect(new Set(Object.values(table)).size).toBe(configuration.glyphs.length);
  expect(configuration.glyphs.filter(({ code }) => outlineSize(font, code) < 20)).toEqual([]);
});

test('the design system offers each drawing under its own kind of name', () => {
  // A union type is gone at run time, so its members are read from the source text, one per line.
  const source = readFileSync(join(root, 'src/design/icons/names.ts'), 'utf8');
  const listed = [...source.matchAll(/\| '(.+)'/g)].map(([, name]) => name);
  expect(Object.keys(IconName).sort()).toEqual(listed.sort());
  expect(IconName).toHaveProperty('AirConditioning');
});

test('an icon is one character, white where the operator is dark, and nothing when the font lacks the name', () => {
  const { root: icon, rerender } = render(<Icon name="battery-30%" size={20} />);
  // 59454, the code of "battery-30%", is e83e in hexadecimal.
  expect(icon.props.children).toBe('\ue83e');
  // This replaces the palette that the whole module shares, so a test that needs the usual colours
  // has to run before it.
  Colors.colors = createPalette({}, true);
  rerender(<Icon name="X" />);
  expect(icon.props.children).toBeUndefined();
  expect(icon).toHaveStyle({ color: '#FFFFFF' });
  expect([Icon.hasIcon('x'), Icon.hasIcon('X')]).toEqual([true, false]);
});
