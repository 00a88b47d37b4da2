import type { OCPIStation } from '../../src/foundation/records';
import type { CityPlace } from '../city';
import { reply, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import type { Tenant } from '../tenants/tenant';
import { ground } from './ground';
import { everyDay } from './hours';
import { byId, near } from './nearness';

interface Connector {
  typePretty: string;
  power: string;
  ocpiType: string;
}

interface Port {
  status: 'VACANT' | 'OCCUPIED' | 'OUT_OF_ORDER';
  connectors: Connector[];
}

interface Charger extends CityPlace {
  ports: Port[];
}

const plugs: Connector[] = [
  { typePretty: 'Type 2', power: '22 kW', ocpiType: 'IEC_62196_T2' },
  { typePretty: 'CCS', power: '150 kW', ocpiType: 'IEC_62196_T2_COMBO' },
  { typePretty: 'CHAdeMO', power: '50 kW', ocpiType: 'CHADEMO' },
  { typePretty: 'Household', power: '3.7 kW', ocpiType: 'DOMESTIC_F' },
];

const firstStatuses: Port['status'][] = ['VACANT', 'OCCUPIED', 'VACANT', 'OUT_OF_ORDER'];

/**
 * The charging stations. One was taken down and some have a port that lost its plugs: the app has to bear
 * both.
 */
const chargersOf = kept((_tenant: Tenant): Charger[] =>
  ground.chargers.map(({ ports, ...place }, index) => ({
    ...place,
    ports: Array.from({ length: index === 7 ? 0 : ports }, (_, number): Port => {
      const status = firstStatuses[(number + index) % firstStatuses.length] ?? 'VACANT';
      const plug = plugs[(number * 3 + index) % plugs.length];
      return { status, connectors: plug && status !== 'OUT_OF_ORDER' ? [plug] : [] };
    }),
  })),
);

const vacant = ({ ports }: Charger) => ports.filter(({ status }) => status === 'VACANT').length;

const tell = ({ ports, ...place }: Charger) => ({
  ...place,
  phoneNumber: '+431234569',
  openingInformation: { openingTimeEntries: place.id % 3 ? everyDay() : everyDay(['06:00:00', '22:00:00']) },
  availablePortCount: vacant({ ports, ...place }),
  totalPortCount: ports.length,
});

function lever(charger: Charger): Lever {
  const turn = (from: Port['status'], to: Port['status']) => () => {
    const port = charger.ports.find(({ status }) => status === from);
    if (port) port.status = to;
  };
  return {
    name: charger.name,
    now:
      charger.ports.map(({ status }) => status.toLowerCase().replaceAll('_', ' ')).join(', ') || 'no ports',
    moves: {
      'A car plugs in': turn('VACANT', 'OCCUPIED'),
      'A car drives off': turn('OCCUPIED', 'VACANT'),
      'A port breaks': turn('VACANT', 'OUT_OF_ORDER'),
      'A port is repaired': turn('OUT_OF_ORDER', 'VACANT'),
    },
  };
}

export const chargers: Subsystem = {
  core(routes) {
    routes.get('/smart-stations/stations', (c) =>
      reply(c, near(c, chargersOf(c.var.tenant)).map(tell) satisfies OCPIStation[]),
    );
    routes.get('/smart-stations/stations/:id', (c) => {
      const charger = byId(chargersOf(c.var.tenant), c.req.param('id'));
      return reply(c, { ...tell(charger), ports: charger.ports } satisfies OCPIStation);
    });
  },
  levers: (tenant) => ({ Chargers: chargersOf(tenant).map(lever) }),
};
