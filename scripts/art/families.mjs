/** Pictures that come in many states: one drawing each, with the colours and signs of the state. */
const INK = '#0B1B2A';

const picture = (path, width, height, content, { box = [width, height], scales = '1' } = {}) => ({
  path,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${box.join(' ')}" data-scales="${scales}">${content}</svg>`,
});
const icon = (name, x, y, size, color = '#fff') =>
  `<use href="#icon-${name}" x="${x}" y="${y}" width="${size}" height="${size}" color="${color}"/>`;

/** A pin whose tip stands on the place. */
const PIN = [120, 150];
const pin = (sign, { fill, ring = '#fff', badge = '' }) =>
  `<path d="M60 146C38 118 10 96 10 58a50 50 0 0 1 100 0c0 38-28 60-50 88z" fill="${fill}" stroke="${ring}" stroke-width="7" stroke-linejoin="round"/>${sign}${badge}`;
const inPin = (name, color) => icon(name, 25, 23, 70, color);
const badge = (fill, sign) =>
  `<circle cx="96" cy="24" r="20" fill="${fill}" stroke="#fff" stroke-width="5"/>${sign}`;

const reward = badge('#B7791F', icon('solid', 82, 10, 28));
const promotion = badge(
  '#C2255C',
  '<text x="96" y="34" font-size="28" text-anchor="middle" fill="#fff">%</text>',
);
const states = {
  default: { fill: 'var(--primary)', sign: 'var(--on-primary)' },
  active: { fill: INK, ring: 'oklch(from var(--primary) .84 .1 h)' },
  // A colour that no operator's own comes near: amber beside green, violet beside orange.
  reserved: { fill: 'oklch(from var(--primary) .666 .157 calc(h - 112))' },
  selected: { fill: INK },
  closed: { fill: '#7C8A86' },
  reward: { fill: 'var(--primary)', sign: 'var(--on-primary)', badge: reward },
  'reward-active': { fill: INK, badge: reward },
  promotion: { fill: 'var(--primary)', sign: 'var(--on-primary)', badge: promotion },
  'promotion-active': { fill: INK, badge: promotion },
};
const vehicles = {
  Scooter: 'scooter',
  Kickscooter: 'kickscooter',
  Car: 'car',
  Bike: 'bicycle',
  Docking: 'docks',
};
const pins = 'operator/pictures/map_pins';

const mapPins = [
  ...Object.entries(vehicles).flatMap(([folder, name]) => [
    ...Object.entries(states).map(([state, look]) =>
      picture(`${pins}/${folder}/${state}`, ...PIN, pin(inPin(name, look.sign), look)),
    ),
    picture(`${pins}/${folder}/startLocation`, ...PIN, pin(inPin('flag-line'), { fill: '#2B6CB0' })),
  ]),
  // The map draws stations at half the size of the others.
  ...['default', 'active', 'selected', 'closed'].map((state) =>
    picture(`${pins}/Station/${state}`, 240, 300, pin(inPin('parking', states[state].sign), states[state]), {
      box: PIN,
    }),
  ),
  picture(`${pins}/Station/station`, 240, 300, pin(inPin('parking', states.default.sign), states.default), {
    box: PIN,
  }),
  picture(`${pins}/reward-station`, ...PIN, pin(inPin('promotion'), { fill: '#B7791F' })),
  // The map draws points of interest at nearly their own size.
  ...Object.entries({
    poi_universal: ['solid', '#5B4B8A'],
    POI_cafe: ['cup', '#8A5A2B'],
    POI_repair: ['tools', '#44607A'],
    POI_15: ['electric', '#2B6CB0'],
    charger_unavailable: ['electric', '#7C8A86'],
  }).map(([file, [name, fill]]) =>
    picture(`${pins}/poi_icons/${file}`, 44, 55, pin(inPin(name), { fill }), { box: PIN }),
  ),
];

/** Docking stations: a pill with its tip, on which the app writes counts beside the icons. */
const pills = { small: [35.4, [7.5]], regular: [57.6, [8.4]], large: [102, [7.9, 52.6]] };
const pill = (width, fill, line) => {
  const shapes = `<rect x="0.8" y="0.8" width="${width - 1.6}" height="28" rx="14"/><path d="M${width / 2 - 6.5} 27h13l-6.5 7.4z"/>`;
  return `<g stroke="${line}" stroke-width="1.6" stroke-linejoin="round">${shapes}</g><g fill="${fill}">${shapes}</g>`;
};
const dockingPills = Object.entries(pills).flatMap(([size, [width, icons]]) => {
  // A chosen station is white; where its icons are white, they stand on dark discs.
  const discs =
    size === 'small'
      ? []
      : icons.map((left) => `<circle cx="${left + 10.5}" cy="14.8" r="11.6" fill="${INK}"/>`);
  const looks = {
    default: pill(width, INK, '#fff'),
    selected: pill(width, '#fff', INK) + discs.join(''),
    closed: pill(width, '#7C8A86', '#fff'),
  };
  return Object.entries(looks).map(([state, content]) =>
    picture(`assets/images/docking/pins/${size}_${state}`, Math.ceil(width), 36, content, {
      box: [width, 35.7],
      scales: '1 2 3',
    }),
  );
});

const dockingIcons = Object.entries({
  bike: 'bicycle',
  ebike: 'ebike',
  car: 'car',
  kickscooter: 'kickscooter',
  scooter: 'scooter',
  docks: 'docks',
  parking: 'parking',
  charger: 'charger',
  electric: 'electric',
}).flatMap(([key, name]) =>
  Object.entries({ light: '#fff', dark: INK }).map(([variant, color]) =>
    picture(`assets/images/docking/icons/${key}_${variant}`, 21, 21, icon(name, 0, 0, 21, color), {
      scales: '1 2 3',
    }),
  ),
);

/**
 * Ways to pay, as plain words on a colour of their own: the brands' logos are theirs. Wide ones have the
 * shape of a card; the others also stand in small squares.
 */
const word = (path, text, fill, size, width = 32) => {
  const lines = text.split(' ');
  const first = 16 + size * 0.35 - ((lines.length - 1) * size * 0.92) / 2;
  const rows = lines.map(
    (line, index) => `<tspan x="${width / 2}" y="${first + index * size * 0.92}">${line}</tspan>`,
  );
  return picture(
    `assets/images/${path}`,
    width,
    32,
    `<rect x="0.5" y="0.5" width="${width - 1}" height="31" rx="6" fill="${fill}" stroke="#fff" stroke-opacity="0.35"/><text font-size="${size}" text-anchor="middle" fill="#fff">${rows.join('')}</text>`,
    { scales: '1 2 3' },
  );
};
const card = (path, text, fill, size) => word(path, text, fill, size, 48);
const payments = [
  card('wallet/visa', 'VISA', '#1D3C8F', 17),
  card('icons/visa', 'VISA', '#1D3C8F', 17),
  card('wallet/mastercard', 'Master card', '#B4451F', 12.5),
  card('icons/mastercard', 'Master card', '#B4451F', 12.5),
  card('wallet/applePay', 'Apple Pay', '#1F2933', 12.5),
  card('wallet/googlePay', 'Google Pay', '#4A5560', 11.8),
  card('wallet/sepa', 'SEPA', '#16558F', 16),
  word('wallet/amex', 'AM EX', '#1F78A8', 14),
  word('wallet/paypal', 'Pay Pal', '#1E56A8', 14),
  word('wallet/bancontact', 'Ban contact', '#1B62A5', 7.4),
  word('icons/IDEAL_Logo', 'iDEAL', '#B3126B', 9.6),
  word('icons/sofort', 'Sofort', '#B33A6C', 8.8),
  word('logoQuensel', 'Apaya', '#5B4B8A', 9.2),
];

/** Which corner of the car to photograph, seen from above with its front at the top. */
const corners = {
  'front-right': [1, -1],
  'front-left': [-1, -1],
  'rear-left': [-1, 1],
  'rear-right': [1, 1],
};
const cornerViews = Object.entries(corners).map(([corner, [right, rear]]) => {
  const [x, y] = [130 + right * 88, 111 + rear * 84];
  const sight = `M${x} ${y}L${130 + right * 6} ${111 + rear * 92}A70 70 0 0 ${right === rear ? 1 : 0} ${130 + right * 44} ${111 + rear * 14}z`;
  return picture(
    `assets/images/condition-capture-${corner}`,
    260,
    223,
    `<use href="#car-above" x="80" y="16" width="100" height="190"/>
    <path d="${sight}" fill="#FFB938" opacity="0.5"/>
    <circle cx="${x}" cy="${y}" r="24" fill="#F2A93B" stroke="#fff" stroke-width="4"/>${icon('camera', x - 14, y - 14, 28)}`,
    { scales: '1 2 3' },
  );
});

export const families = [...mapPins, ...dockingPills, ...dockingIcons, ...payments, ...cornerViews];
