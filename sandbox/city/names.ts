/*
 * Makes up street names by joining a random first word to an ending that suits the street.
 * `nameGiver` returns a function that remembers what it has given, so one giver must serve all
 * streets that should differ. The names depend on the random source and on the order in which
 * streets ask.
 */
import type { Random } from './geometry';
import type { StreetKind } from './plan';

const firstParts =
  `Alder Amber Anchor Anvil Apple Archer Ash Aspen Baker Barley Basil Beacon Bell Birch Blackthorn
Bluebell Bracken Bramble Briar Brook Buttercup Candle Canvas Carter Cedar Chalk Chandler Chapel Cherry Chestnut
Clover Cobbler Compass Cooper Copper Coral Cornflower Cowslip Crane Crocus Curlew Cutler Cypress Daisy Damson
Driftwood Drummer Dyer Eel Elder Elm Falcon Feather Fennel Fern Ferry Fiddler Finch Fisher Flax Fletcher Forge
Foundry Fox Foxglove Garnet Garter Gate Ginger Glover Goose Gorse Granary Grove Gull Hare Harrier Hawthorn Hazel
Heather Hemlock Heron Holly Honey Hop Hornbeam Ivory Ivy Jasmine Jetty Juniper Kelp Kestrel Kingfisher Kite Lamp
Lantern Lapwing Larch Lark Laurel Lavender Ledger Lemon Lilac Lime Linden Linnet Locksmith Loom Lute Magpie Mallow
Maple Marigold Marlin Marten Mason Meadow Mercer Mill Mint Mulberry Myrtle Needle Nettle Nightingale Oar Oat Olive
Orchard Osprey Otter Owl Oyster Painter Parchment Pear Pebble Pepper Pewter Pilot Pine Pipit Plover Plum Poplar
Poppy Potter Primrose Quill Quince Rampart Raven Reed Robin Rope Rosemary Rowan Rudder Rush Saddler Saffron Sage
Sail Salt Sandpiper Scribe Sextant Shell Shepherd Silver Skipper Skylark Sloe Smith Snowdrop Sorrel Sparrow Spindle
Spinner Spruce Starling Stone Stork Sundial Swallow Swift Sycamore Tailor Tanner Teal Tern Thatcher Thimble Thistle
Thyme Tide Tinker Trellis Turner Umber Valerian Vine Violet Wagtail Walnut Warbler Weaver Wharf Wheat Wheelwright
Whistler Wicker Willow Wren Yarrow Yew`.split(/\s+/);

/**
 * Repeated entries raise the odds: half of the long streets' draws end in "Street", but a quarter
 * in "Road".
 */
const endings: Record<'long' | 'middle' | 'short' | 'narrow', string[]> = {
  long: ['Road', 'Street', 'Avenue', 'Street'],
  middle: ['Street', 'Road', 'Street', 'Lane', 'Terrace', 'Way'],
  short: ['Lane', 'Close', 'Row', 'Place', 'Gardens', 'Court'],
  narrow: ['Alley', 'Passage', 'Steps', 'Yard', 'Row', 'Walk'],
};

/** Gives streets their names, none twice, fitting the street's length. */
export function nameGiver(random: Random, taken: Iterable<string>) {
  // A copy, so the caller's own collection does not grow.
  const used = new Set(taken);
  return (kind: StreetKind, length: number) => {
    // Pedestrian streets are narrow at any length. The limits belong to the smaller size: 900
    // metres is still middle, 260 still short.
    const size = kind === 'pedestrian' ? 'narrow' : length > 900 ? 'long' : length > 260 ? 'middle' : 'short';
    for (let tries = 0; ; tries++) {
      // The first 60 tries keep to fitting endings, later ones take any. From try 400 on even a
      // used name is accepted, so the loop ends when names run out.
      const choice = tries < 60 ? endings[size] : Object.values(endings).flat();
      const first = firstParts[Math.floor(random() * firstParts.length)];
      const name = `${first} ${choice[Math.floor(random() * choice.length)]}`;
      if (used.has(name) && tries < 400) continue;
      used.add(name);
      return name;
    }
  };
}
