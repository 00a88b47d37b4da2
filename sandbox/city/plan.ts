/*
 * Holds the fixed plan of the island in plane metres and works out its curves once, when the
 * module loads. Hand-set points pass through `smooth`, and the natural coast, islets and lakes get
 * unevenness from fixed seeds, so the shapes come out the same each time. The river's course gives
 * its two banks, and these in turn give the water outline, the quay roads and the shore lines. The
 * constants build on one another from top to bottom, so their order matters. Land use,
 * settlements, place names and stations are plain tables.
 */
import { insideTest, isInside, offset, type Point, smooth, unevenness } from './geometry';

/**
 * The island as its surveyor drew it: shore, river, main roads, the railway and what each quarter is for.
 * Everything smaller (streets, blocks, houses, names) grows from this by itself.
 */

export const STREET_KINDS = [
  'motorway',
  'primary',
  'secondary',
  'tertiary',
  'residential',
  'pedestrian',
  'path',
] as const;
export type StreetKind = (typeof STREET_KINDS)[number];
export type LineKind = StreetKind | 'rail' | 'shore';

/**
 * The order of `points` is the line's direction, and `offset` takes left and right from it, so
 * reversing a line swaps its sides. Shore lines carry no name.
 */
export interface PlanLine {
  points: Point[];
  kind: LineKind;
  name?: string;
}

type Pairs = [number, number][];

/** The island's shore. Natural coast is smooth and a little ragged; quays are straight. */
const coast: { quay?: boolean; points: Pairs }[] = [
  {
    points: [
      [-6900, 1700],
      [-6750, 500],
      [-5900, -450],
      [-5000, -700],
      [-4300, -420],
      [-3700, -330],
      [-3100, -520],
      [-2650, -1050],
      [-2300, -1650],
      [-1950, -1500],
      [-1750, -1130],
    ],
  },
  {
    quay: true,
    points: [
      [-1480, -1080],
      [-1330, -1250],
      [-980, -1170],
      [-1000, -1000],
      [-620, -960],
      [-610, -1240],
      [-340, -1270],
      [-330, -1080],
      [60, -1060],
      [80, -1330],
      [420, -1330],
      [900, -1330],
      [1250, -1360],
      [1260, -1010],
      [1420, -1010],
      [1430, -1520],
      [1900, -1540],
      [1910, -1150],
      [2080, -1150],
      [2090, -1560],
      [2650, -1580],
      [2660, -1190],
      [2830, -1190],
      [2850, -1600],
      [3350, -1560],
      [3420, -1330],
    ],
  },
  {
    points: [
      [3900, -1230],
      [4700, -1500],
      [5700, -1480],
      [6700, -800],
      [7300, 200],
      [7500, 1400],
      [6950, 2500],
      [7150, 3700],
      [6700, 5000],
      [5600, 5900],
      [4600, 6300],
      [3900, 7150],
      [2500, 7700],
      [1100, 7450],
      [-300, 7750],
      [-1800, 7250],
      [-2900, 6500],
      [-4400, 6200],
      [-5300, 5300],
      [-6300, 4500],
      [-6250, 3100],
    ],
  },
];

/**
 * Joins the stretches into one ring that runs anticlockwise: along the south to the east, then
 * back over the north. Quays keep their exact corners. On natural coast three sizes of unevenness
 * add up to at most 374 metres (260 + 80 + 34) on each axis, with different seeds for x and y so
 * that points do not merely shift along a diagonal. The ring is left open; `shores` closes it.
 */
export const island: Point[] = coast.flatMap(({ quay, points }) =>
  quay
    ? points
    : smooth(points, 45).map(
        (point): Point => [
          point[0] +
            unevenness(point, 1500, 6) * 260 +
            unevenness(point, 420, 1) * 80 +
            unevenness(point, 130, 2) * 34,
          point[1] +
            unevenness(point, 1500, 7) * 260 +
            unevenness(point, 420, 3) * 80 +
            unevenness(point, 130, 4) * 34,
        ],
      ),
);

export const islets: Point[][] = [
  [-2780, -2350, 150],
  [-2480, -2560, 70],
  [5900, -2350, 190],
  [-7500, 3300, 120],
].map(([x, y, radius]) =>
  Array.from({ length: 26 }, (_, i): Point => {
    // The unevenness is read on a circle 60 metres around the middle, so the outline meets itself
    // without a jump after the last of the 26 points. The radius varies between 0.55 and 1.45
    // times the given one: 150 gives 82.5 to 217.5 metres, and a quarter more from east to west.
    const angle = (i / 26) * 2 * Math.PI;
    const direction: Point = [Math.cos(angle), Math.sin(angle)];
    const r = radius * (1 + 0.45 * unevenness([direction[0] * 60 + x, direction[1] * 60 + y], 45, 5));
    return [x + direction[0] * r * 1.25, y + direction[1] * r];
  }),
);

/**
 * Runs from the source in the north to the mouth in the south. The width grows along this
 * direction, and the last points lie beyond the quays, so that the river opens into the sea.
 */
const riverCourse = smooth(
  [
    [-1050, 6050],
    [-500, 5450],
    [350, 4850],
    [1080, 4050],
    [1230, 3050],
    [800, 2250],
    [420, 1500],
    [600, 750],
    [900, 50],
    [760, -700],
    [640, -1330],
    [660, -1900],
  ],
  45,
);
/**
 * Distance from the middle to one bank, by share of the course's vertices. It is 9 metres at the
 * source, about 29 halfway and about 103 at the end, where the last 14 percent widens into a
 * mouth. The full river is twice as wide.
 */
const riverWidth = (share: number) => 9 + 62 * share ** 1.6 + (share > 0.86 ? (share - 0.86) * 230 : 0);
/**
 * Seen downstream, the first bank is the left one, which is the east side, and the second the west
 * side. The quay roads rely on this order.
 */
const banks = [offset(riverCourse, riverWidth), offset(riverCourse, (share) => -riverWidth(share))];

/**
 * Down the east bank and back up the west bank, as one ring. The west bank is copied before it is
 * reversed, because `reverse` works in place and the quays and `shores` still need it running
 * downstream.
 */
export const river = [...banks[0], ...[...banks[1]].reverse()];
export const riverLine = riverCourse;

/**
 * The river's course, by how far north. The river always runs south, so this tells at once for most places
 * that they are dry.
 */
const courseByNorth = new Map(riverCourse.map(([x, y]) => [Math.round(y / 60), x]));
const inRiver = (point: Point) => {
  // Looks up the course in rows of 60 metres: y = 3050 falls in row 51. A row without an entry
  // counts as dry, so the rows must stay wider than the 45 metres between the course's vertices.
  // The limit of 240 metres must stay well above the widest half of the river, about 103 metres,
  // since the course also drifts sideways within a row. The exact test then runs for the few
  // points left.
  const middle = courseByNorth.get(Math.round(point[1] / 60));
  return middle !== undefined && Math.abs(point[0] - middle) < 240 && isInside(point, river);
};

/**
 * An uneven ellipse from eight points, 45 degrees apart. `width` and `height` are measured from
 * the middle, `turn` is in radians and anticlockwise.
 */
const roundShape = (x: number, y: number, width: number, height: number, turn = 0): Point[] =>
  smooth(
    Array.from({ length: 8 }, (_, i): Point => {
      const angle = (i / 8) * 2 * Math.PI;
      // Between 0.86 and 1.14, so a lake of width 330 reaches about 284 to 376 metres at its set
      // points.
      const bulge = 1 + 0.14 * unevenness([x + i * 90, y], 60, 9);
      const [u, v] = [Math.cos(angle) * width * bulge, Math.sin(angle) * height * bulge];
      // Stretched first and turned afterwards; the other way round the shape would be skewed
      // instead of rotated.
      return [x + u * Math.cos(turn) - v * Math.sin(turn), y + u * Math.sin(turn) + v * Math.cos(turn)];
    }),
    40,
    true,
  );

export const lakes = [
  { name: 'Fern Reservoir', shape: roundShape(-1330, 6080, 330, 170, -0.5) },
  { name: 'Moor Lake', shape: roundShape(-3050, 2950, 230, 120, 0.4) },
  { name: 'Swan Pond', shape: roundShape(-640, 330, 75, 42, 0.5) },
  { name: 'Eastmere', shape: roundShape(2330, 760, 130, 80, 1.1) },
];

/**
 * Made once, so each lake's frame is not measured again at every question. Lakes added to the list
 * are covered without further changes.
 */
const lakeTests = lakes.map(({ shape }) => insideTest(shape));
/**
 * Knows the river and the lakes only: a point in the open sea gives false.
 */
export const inWater = (point: Point) => inRiver(point) || lakeTests.some((test) => test(point));

/**
 * The smoothed line still passes exactly through the given points. Roads that list the same point
 * therefore share a vertex there, as Coast Road and Crown Avenue do at [-250, -520]. Move such a
 * point in every road that names it, or the junction comes apart.
 */
const road = (kind: LineKind, name: string, points: Pairs): PlanLine => ({
  kind,
  name,
  points: smooth(points, 55),
});

/**
 * The filter should keep one unbroken stretch of the line: points dropped from its middle would be
 * bridged by a straight piece. Negative `by` moves to the right, which puts West Quay 24 metres
 * inland of the west bank, as the positive value does for East Quay on the other side.
 */
const along = (line: Point[], from: (point: Point) => boolean, by: number): Point[] =>
  offset(line.filter(from), by);

/**
 * Also holds the railway and footpaths, so pick by `kind` where only streets are wanted. The short
 * lanes to the coast start at a point of a larger road and end well beyond the drawn shore, so
 * they reach the water however ragged the coast turns out. The name A1 and its direction from east
 * to west are relied on by the business area.
 */
export const roads: PlanLine[] = [
  road('motorway', 'A1', [
    [2480, -700],
    [3020, -100],
    [3230, 800],
    [2950, 1800],
    [2250, 2750],
    [1250, 3330],
    [0, 3360],
    [-1350, 2950],
    [-2500, 2250],
    [-3600, 1650],
    [-4700, 1250],
    [-5750, 1450],
  ]),
  road('primary', 'Coast Road', [
    [-6300, 900],
    [-5400, 120],
    [-4350, 120],
    [-3400, 230],
    [-2500, -120],
    [-1700, -480],
    [-950, -560],
    [-250, -520],
    [400, -480],
    [820, -470],
    [1500, -560],
    [2480, -700],
    [3400, -600],
    [4500, -850],
    [5600, -700],
    [6600, 100],
  ]),
  road('primary', 'Crown Avenue', [
    [-250, -1000],
    [-250, -520],
    [-290, 200],
    [-230, 1100],
    [-150, 2100],
    [0, 3360],
    [-350, 4400],
    [-420, 5200],
    [-260, 6000],
    [-350, 7000],
  ]),
  road('primary', 'Eastbank Avenue', [
    [1560, -980],
    [1500, -560],
    [1530, 200],
    [1730, 1100],
    [2000, 1900],
    [2250, 2750],
    [3100, 3600],
    [4300, 4250],
    [5900, 4700],
  ]),
  road('primary', 'Ring Road', [
    [-950, -560],
    [-1200, 0],
    [-1130, 700],
    [-760, 1130],
    [-230, 1230],
    [480, 1240],
    [1100, 1130],
    [1680, 900],
  ]),
  road('secondary', 'Moor Road', [
    [-1190, 260],
    [-2000, 640],
    [-2900, 1080],
    [-3600, 1650],
    [-4600, 2450],
    [-5850, 3000],
  ]),
  road('secondary', 'Observatory Road', [
    [-760, 1130],
    [-1330, 1950],
    [-1600, 2870],
    [-2350, 4000],
    [-2900, 5000],
    [-3050, 5850],
  ]),
  road('secondary', 'Quarry Road', [
    [1530, 200],
    [2300, 250],
    [3160, 330],
    [4300, 620],
    [5400, 700],
    [6760, 1150],
  ]),
  road('secondary', 'Meadow Lane', [
    [-150, 2100],
    [750, 2150],
    [1400, 2320],
    [2000, 1900],
  ]),
  road('secondary', 'Island Road', [
    [-6300, 900],
    [-5750, 1450],
    [-5850, 3000],
    [-5600, 4100],
    [-4800, 5150],
    [-3900, 5600],
    [-3050, 5850],
    [-2000, 6600],
    [-350, 7000],
    [1000, 6800],
    [2500, 6950],
    [3500, 6350],
    [4400, 5550],
    [5900, 4700],
    [6500, 3600],
    [6350, 2400],
    [6760, 1150],
    [6600, 100],
  ]),
  road('secondary', 'Dock Road', [
    [1560, -980],
    [2300, -1030],
    [3100, -1020],
    [3400, -600],
  ]),
  road('tertiary', 'Mill Road', [
    [1250, 3330],
    [1900, 4200],
    [2300, 5300],
    [2500, 6950],
  ]),
  road('tertiary', 'Heath Lane', [
    [-4200, 2120],
    [-3700, 3400],
    [-3900, 4600],
    [-3900, 5600],
  ]),
  road('tertiary', 'Priory Road', [
    [4300, 620],
    [4350, 1900],
    [4500, 3100],
    [4300, 4250],
  ]),
  road('rail', 'Island Railway', [
    [-5150, 480],
    [-4100, 760],
    [-2900, 520],
    [-1900, 980],
    [-1050, 1560],
    [-300, 1700],
    [520, 1740],
    [1300, 1720],
    [2080, 1280],
    [2620, 560],
    [2700, -250],
    [2620, -860],
  ]),
  ...(
    [
      ['Cliff Lane', [-5850, 3000], [-7600, 3100]],
      ['Seal Road', [-4800, 5150], [-5600, 6400]],
      ['Fern Cove Road', [-2000, 6600], [-2500, 8200]],
      ['Skerry Lane', [1000, 6800], [900, 8700]],
      ['Northwick Pier Road', [2500, 6950], [2700, 8700]],
      ['Haven Road', [4400, 5550], [5400, 7300]],
      ['Easthaven Quay Road', [5900, 4700], [8200, 5300]],
      ['Beacon Lane', [6350, 2400], [8400, 2500]],
      ['Gull Street', [6760, 1150], [8600, 1200]],
      ['Cape Road', [6600, 100], [8500, -500]],
      ['Kelp Lane', [4500, -850], [4700, -2300]],
      ['Shore Lane', [-6300, 900], [-8000, 700]],
      ['Dune Road', [-5400, 120], [-5700, -1200]],
    ] as [string, [number, number], [number, number]][]
  ).map(([name, inland, sea]) => road('tertiary', name, [inland, sea])),
  road('path', 'West Beach Steps', [
    [-4890, -460],
    [-5000, -950],
  ]),
  road('path', 'East Beach Steps', [
    [-3000, -440],
    [-2960, -900],
  ]),
  road('pedestrian', 'Chain Bridge', [
    [700, 430],
    [860, 400],
  ]),
  {
    kind: 'tertiary',
    name: 'West Quay',
    points: along(banks[1], ([, y]) => y < 2080 && y > -1010, -24),
  },
  {
    kind: 'tertiary',
    name: 'East Quay',
    points: along(banks[0], ([, y]) => y < 2080 && y > -980, 24),
  },
  {
    kind: 'tertiary',
    name: 'Promenade',
    points: smooth(
      [
        [-5200, 60],
        [-4900, -480],
        [-4300, -250],
        [-3700, -160],
        [-3150, -330],
        [-2700, -800],
        [-2050, -1060],
        [-1600, -940],
        [-1300, -900],
        [-950, -840],
        [-250, -830],
        [100, -850],
        [480, -960],
      ],
      50,
    ),
  },
];

/**
 * The island's ring is closed here by repeating its first point, while the banks stay open lines.
 * Lakes and islets are not among them.
 */
export const shores: PlanLine[] = [
  { kind: 'shore', points: [...island, island[0]] },
  ...banks.map((points): PlanLine => ({ kind: 'shore', points })),
];

export type LandUse =
  | 'homes'
  | 'centre'
  | 'trade'
  | 'industry'
  | 'park'
  | 'wood'
  | 'sport'
  | 'cemetery'
  | 'campus'
  | 'hospital'
  | 'square'
  | 'beach'
  | 'farmland'
  | 'meadow'
  | 'allotments'
  | 'waterside';

/** What stands where, however the streets run. The first quarter that fits holds. */
export const quarters: { use: LandUse; at: Point; reach: number; name?: string; largest?: number }[] = [
  { use: 'meadow', at: [-3950, -320], reach: 260, largest: 500_000 },
  { use: 'park', at: [-640, 350], reach: 290, name: 'Castle Park', largest: 260_000 },
  { use: 'park', at: [2330, 760], reach: 260, name: 'Eastmere Park', largest: 190_000 },
  { use: 'park', at: [930, 1560], reach: 230, name: 'River Meadows', largest: 160_000 },
  { use: 'park', at: [-2250, -1250], reach: 520, name: 'Lantern Point', largest: 400_000 },
  { use: 'park', at: [250, 350], reach: 120, name: 'Botanic Garden', largest: 45_000 },
  { use: 'square', at: [-120, -330], reach: 50, name: 'Market Square', largest: 9_000 },
  { use: 'square', at: [-420, 1560], reach: 75, name: 'Station Square', largest: 14_000 },
  { use: 'sport', at: [-2950, 780], reach: 190, name: 'Fernwick Stadium', largest: 90_000 },
  { use: 'campus', at: [-1020, 2120], reach: 270, name: 'University', largest: 110_000 },
  { use: 'hospital', at: [360, 2650], reach: 170, name: 'General Hospital', largest: 90_000 },
  { use: 'cemetery', at: [2480, 1900], reach: 170, name: 'Hillside Cemetery', largest: 90_000 },
  { use: 'allotments', at: [-1750, 1500], reach: 170, largest: 70_000 },
  { use: 'wood', at: [-2900, 3150], reach: 880, name: 'Moor Forest', largest: 1_500_000 },
  { use: 'wood', at: [-1400, 5700], reach: 900, name: 'Fern Hills', largest: 2_000_000 },
  { use: 'industry', at: [2300, -1150], reach: 900, largest: 70_000 },
  { use: 'industry', at: [3150, -950], reach: 700, largest: 70_000 },
  { use: 'industry', at: [3650, 250], reach: 420, largest: 60_000 },
];

/** The places where people live close together. `core` is as dense as it gets, `reach` the last houses. */
export const settlements: { at: Point; core: number; reach: number; weight: number }[] = [
  { at: [-150, -250], core: 500, reach: 2700, weight: 1 },
  { at: [1700, 300], core: 300, reach: 1700, weight: 0.72 },
  { at: [-3600, 300], core: 300, reach: 1250, weight: 0.55 },
  { at: [-1500, 1700], core: 200, reach: 1250, weight: 0.5 },
  { at: [500, 2700], core: 200, reach: 1250, weight: 0.45 },
  { at: [1500, 2000], core: 250, reach: 1100, weight: 0.45 },
  { at: [2400, 2000], core: 250, reach: 1250, weight: 0.42 },
  { at: [4300, 200], core: 150, reach: 900, weight: 0.42 },
  { at: [-400, 4700], core: 120, reach: 650, weight: 0.42 },
  { at: [5750, 4650], core: 120, reach: 750, weight: 0.46 },
  { at: [-5650, 3250], core: 100, reach: 650, weight: 0.42 },
  { at: [2450, 6700], core: 120, reach: 700, weight: 0.44 },
  { at: [6350, 800], core: 80, reach: 520, weight: 0.4 },
];

/**
 * Closes each written address and names the city's own entry in `places`.
 */
export const CITY_NAME = 'Fernwick';

/** Districts and villages, each with its postcode and how early its name shows. */
export const places: {
  name: string;
  /**
   * Where the name stands, set by hand. It is not tied to the middle in `settlements`: Easthaven's
   * name is at y = 4600, its houses centre on 4650.
   */
  at: Point;
  kind: 'city' | 'district' | 'village';
  /**
   * Text, as it is only written into addresses. No two entries share one: the city and its
   * districts have numbers starting with 10, the villages with 11.
   */
  postcode: string;
}[] = [
  { name: CITY_NAME, at: [-150, -100], kind: 'city', postcode: '1001' },
  { name: 'Old Town', at: [-80, -560], kind: 'district', postcode: '1002' },
  { name: 'Castle Hill', at: [-650, 640], kind: 'district', postcode: '1004' },
  { name: 'Harbourside', at: [-1350, -700], kind: 'district', postcode: '1003' },
  { name: 'Stationfield', at: [-40, 1480], kind: 'district', postcode: '1010' },
  { name: 'Lantern Hill', at: [-2250, -560], kind: 'district', postcode: '1012' },
  { name: 'Sandholm', at: [-3900, 330], kind: 'district', postcode: '1020' },
  { name: 'Moorgate', at: [-2050, 330], kind: 'district', postcode: '1014' },
  { name: 'Scholars Green', at: [-1500, 2250], kind: 'district', postcode: '1016' },
  { name: 'Northmead', at: [450, 2330], kind: 'district', postcode: '1018' },
  { name: 'Eastbank', at: [1250, 150], kind: 'district', postcode: '1030' },
  { name: 'Eastmere', at: [2000, 1250], kind: 'district', postcode: '1032' },
  { name: 'Hillside', at: [2750, 2350], kind: 'district', postcode: '1034' },
  { name: 'Port of Fernwick', at: [2250, -1230], kind: 'district', postcode: '1040' },
  { name: 'Quarry End', at: [4250, 250], kind: 'district', postcode: '1042' },
  { name: 'Upper Fern', at: [-400, 4700], kind: 'village', postcode: '1102' },
  { name: 'Easthaven', at: [5750, 4600], kind: 'village', postcode: '1110' },
  { name: 'Westcliff', at: [-5650, 3250], kind: 'village', postcode: '1120' },
  { name: 'Northwick', at: [2450, 6700], kind: 'village', postcode: '1130' },
  { name: 'Gull Bay', at: [6350, 800], kind: 'village', postcode: '1140' },
];

/**
 * Label positions for waters that have no shape of their own here; the named lakes are kept in
 * `lakes`.
 */
export const waters: { name: string; at: Point; large?: boolean }[] = [
  { name: 'Lantern Sound', at: [-600, -3300], large: true },
  { name: 'Sandholm Bay', at: [-3900, -900] },
  { name: 'Old Harbour', at: [-820, -1330] },
  { name: 'Outer Sea', at: [2500, 9400], large: true },
];

/**
 * Positions are set by hand and not taken from the Island Railway line, so moving the track means
 * moving these as well.
 */
export const railwayStations: { name: string; at: Point }[] = [
  { name: 'Sandholm', at: [-4100, 760] },
  { name: 'Moorgate', at: [-2600, 590] },
  { name: 'Fernwick Central', at: [-420, 1690] },
  { name: 'Eastmere', at: [1500, 1640] },
  { name: 'Quarry Road', at: [2670, 290] },
  { name: 'Port', at: [2640, -800] },
];
