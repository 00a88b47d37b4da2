import { isPath } from '../engine/faults';
import type { Levers } from '../engine/levers';
import type { Fault, Recorded, State } from '../engine/state';
import { setVehicleCount } from '../fleet/vehicles';
import { type Charge, chargesOf } from '../money/charges';
import type { Message } from '../riders/outbox';
import { findByEmail, findByPhone, findRider, type Rider } from '../riders/riders';
import { publishTerms } from '../riders/terms';
import { cancel, currentRides, end } from '../rides/rides';
import { subsystems } from '../routes';
import type { Rules, SettingValue, Tenant } from '../tenants/tenant';

/** The operator's levers: for tests in process, and behind the control page and its API. */
export interface Control {
  /** Finds an operator by name, code or uuid; the app's usual one unless told. */
  tenant(name?: string): Tenant;
  /** Finds a rider by e-mail address, phone number or id. */
  rider(address: string, tenant?: string): Rider | undefined;
  /** What this rider has bought and paid for, oldest first. */
  charges(rider?: Rider): Charge[];
  /** The newest message to this address. */
  lastMessage(to: string): Message | undefined;
  // The calls received, oldest first: all of "/rentals", or only "POST /rentals"; "*" stands for one piece of
  // the path.
  received(call?: string): Recorded[];
  fail(fault: Fault): void;
  /** Lays members over a setting; null takes the operator's own value away. */
  setSetting(key: string, value: SettingValue | null, tenant?: string): void;
  setFeature(key: string, on: boolean, tenant?: string): void;
  setRules(rules: Partial<Rules>, tenant?: string): void;
  setVehicles(count: number): void;
  /** Everything that can be made to happen in this operator's town, by heading. */
  leversOf(tenant: Tenant): Levers;
  /** Makes something happen in town, in the control page's words: pull('Chargers', 'Eastmere', 'A car plugs in'). */
  pull(about: string, name: string, move: string, tenant?: string): void;
  /** Publishes new terms; they apply from a day to come on, when one is given. */
  publishTerms(effectiveFrom?: number, tenant?: string): void;
  /** Ends this rider's rides and holds, as another phone of theirs would. */
  endRides(rider: Rider): void;
  reset(): void;
}

/** `settle` brings everything up to date with the clock. */
export function createControl(state: State, settle: () => void, reset: () => void): Control {
  const leversOf = (of: Tenant): Levers => Object.assign({}, ...subsystems.map(({ levers }) => levers?.(of)));
  const tenant = (name = state.tenants[0]?.name) => {
    settle();
    const found = state.tenants.find((one) => [one.name, one.code, one.uuid].includes(name ?? ''));
    if (!found) throw new Error(`No such operator: ${name}`);
    return found;
  };
  return {
    tenant,
    rider: (address, name) =>
      findByEmail(tenant(name), address) ??
      findByPhone(tenant(name), address) ??
      findRider(tenant(name), ({ id }) => String(id) === address),
    charges: (rider) => (rider ? chargesOf(rider) : []),
    lastMessage: (to) => state.outbox.find((message) => message.to.toLowerCase() === to.toLowerCase()),
    received(call = '') {
      const [path = '', method] = call.split(' ').reverse();
      return state.requests.filter(
        (one) => (!method || one.method === method) && (!path || isPath(one.path, path)),
      );
    },
    fail(fault) {
      // A path without its first stroke would fit no call, and nobody would hear of it.
      const path = fault.path && `/${fault.path.replace(/^\//, '')}`;
      state.faults.push({ ...fault, path });
    },
    setSetting(key, value, name) {
      const { settings } = tenant(name);
      if (value) settings[key] = { ...settings[key], ...value };
      else delete settings[key];
    },
    setFeature(key, on, name) {
      const changed = tenant(name);
      const others = changed.features.filter((one) => one !== key);
      changed.features = on ? [...others, key] : others;
    },
    setRules: (rules, name) => void Object.assign(tenant(name).rules, rules),
    setVehicles: (count) => {
      for (const one of state.tenants) setVehicleCount(one, count);
    },
    leversOf,
    pull(about, name, move, of) {
      const levers = leversOf(tenant(of))[about] ?? [];
      const happen = levers.find((lever) => lever.name === name)?.moves[move];
      if (!happen) throw new Error(`Nothing to pull: ${about}, ${name}, ${move}`);
      happen();
      settle();
    },
    publishTerms: (effectiveFrom, name) => void publishTerms(tenant(name), effectiveFrom),
    endRides: (rider) => {
      for (const ride of currentRides(rider)) (ride.state === 'ACTIVE' ? end : cancel)(ride);
    },
    reset,
  };
}
