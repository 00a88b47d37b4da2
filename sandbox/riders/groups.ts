/*
 * Lets colleagues ride at the expense of a company. A rider founds a group or asks to join one by
 * its code, the owner answers the request, and checkBusiness then decides whether a ride may be
 * charged to that code. Groups and memberships live in one book per tenant, and the routes, the
 * levers and the demo data change the same objects, so an answer counts from the next check on. An
 * owner is not listed among the members and is looked up separately.
 */
import type { BusinessGroup } from '../../src/foundation/records';
import { bodyOf, type Call, done, notFound, refuse, reply, riderOf, type Subsystem } from '../engine/http';
import { kept } from '../engine/kept';
import type { Lever } from '../engine/levers';
import type { Tenant } from '../tenants/tenant';
import { send } from './codes';
import { findRider, type Rider } from './riders';

/** Name of a business account that is no more, which the lists don't show. */
const DELETED = 'deletedGroup';

type Approval = 'REQUESTED' | 'APPROVED' | 'REJECTED';

/**
 * One request to join, which is also the membership once it is approved. A refused one stays in
 * the list with its state.
 */
interface Membership {
  id: number;
  rider: Rider;
  state: Approval;
}

/** A company's account, at whose expense colleagues ride. */
export interface Group extends BusinessGroup {
  name: string;
  email: string;
  owner: Rider | null;
  members: Membership[];
}

/**
 * Each tenant starts with one company that has no owner in the app. Groups and memberships draw
 * from the same counter: if the first group founded gets 301, the first request to join it gets
 * 302.
 */
const bookOf = kept((_tenant: Tenant): { groups: Group[]; nextId: number } => ({
  groups: [
    {
      id: 300,
      name: 'Wheelwright & Sons',
      code: 'WHEEL1',
      email: 'rides@wheelwright.example',
      owner: null,
      members: [],
    },
  ],
  nextId: 301,
}));

const groupsOf = (tenant: Tenant): readonly Group[] => bookOf(tenant).groups;

export function found(owner: Rider, email: string): Group {
  const book = bookOf(owner.tenant);
  const id = book.nextId++;
  const group = {
    id,
    name: email.split('@')[1] ?? email,
    code: `B${String(id).padStart(5, '0')}`,
    email,
    owner,
    members: [],
  };
  book.groups.push(group);
  return group;
}

/**
 * Adds an entry without looking for an earlier one; a caller that wants no second request has to
 * check first, as the join route does.
 */
export function join(rider: Rider, group: Group, state: Approval = 'REQUESTED') {
  const book = bookOf(rider.tenant);
  group.members.push({ id: book.nextId++, rider, state });
}

/**
 * A rider who was refused and asked again has two entries in one group, so the same group can turn
 * up twice here. Callers pick by state.
 */
const membershipsOf = (rider: Rider) =>
  groupsOf(rider.tenant).flatMap((group) =>
    group.members.filter((member) => member.rider === rider).map((member) => ({ group, member })),
  );

/** Refuses rides at the expense of a company that doesn't know the rider, or of nobody. */
export function checkBusiness(rider: Rider, code?: string | null, type?: string) {
  // The type and the code must agree: BUSINESS without a code and PERSONAL with one are both
  // refused. When no type is given, this test passes and the code alone is judged below.
  if ((type === 'BUSINESS' && !code) || (type === 'PERSONAL' && code)) {
    refuse(400, 'G400.1', 'Please choose again who pays.', `${type} with the group code "${code ?? ''}"`);
  }
  const isMember = membershipsOf(rider).some(
    ({ group, member }) => group.code === code && member.state === 'APPROVED',
  );
  const isOwner = groupsOf(rider.tenant).some((group) => group.code === code && group.owner === rider);
  // Without a code there is nothing to prove, so a private ride passes here.
  if (code && !isMember && !isOwner) refuse(403, 'G403', "You can't ride for this business account.");
}

/**
 * A request that still waits counts too, so the onboarding step for joining closes as soon as the
 * rider has asked.
 */
export const isInBusiness = (rider: Rider) =>
  membershipsOf(rider).some(({ member }) => member.state !== 'REJECTED');

const tell = ({ id, name, code, email }: Group) => ({ id, name, code, email, checkRentalRequirements: true });
const tellRequest = ({ id, state, rider }: Membership) => ({
  id,
  state,
  guser: { email: rider.customer.email },
});

/**
 * Somebody else's group gets the same answer as an id that doesn't exist, so the routes that
 * change a group need no further check of the owner.
 */
export function ownGroup(rider: Rider, id: unknown): Group {
  const group = groupsOf(rider.tenant).find((one) => one.id === Number(id) && one.owner === rider);
  return group ?? notFound('This business account');
}

/**
 * Codes are stored in capitals, so "wheel1" finds WHEEL1. A deleted group can't be found by its
 * code any more.
 */
const byCode = (c: Call): Group => {
  const code = c.req.param('code')?.toUpperCase();
  const group = groupsOf(c.var.tenant).find((one) => one.code === code && one.name !== DELETED);
  return group ?? refuse(404, 'G404', "We don't know this business code. Please check it.");
};

/** Plays the other side of a business account: colleagues for an owner, the owner for colleagues. */
function lever(tenant: Tenant, group: Group): Lever {
  const { owner, members, code } = group;
  const isStranger = (rider: Rider) => rider !== owner && !members.some((member) => member.rider === rider);
  // Refused riders are still in the member list, so they are not picked to ask again.
  const colleague = findRider(tenant, isStranger);
  const waiting = members.filter(({ state }) => state === 'REQUESTED');
  const answers = waiting.flatMap((member) => {
    const name = member.rider.customer.email || member.rider.customer.phone;
    // Each button holds on to its own membership and changes it only when pressed; building the
    // list changes nothing.
    const answer = (state: Approval) => () => {
      member.state = state;
    };
    return [
      [`Accept ${name}`, answer('APPROVED')],
      [`Refuse ${name}`, answer('REJECTED')],
    ];
  });
  return {
    name: group.name,
    now: `Code ${code}, ${members.length - waiting.length} members, ${waiting.length} waiting`,
    moves: {
      ...(colleague && { 'A colleague asks to join': () => join(colleague, group) }),
      ...Object.fromEntries(answers),
    },
  };
}

export const groups: Subsystem = {
  levers: (tenant) => ({
    'Business accounts': groupsOf(tenant)
      .filter(({ owner, name }) => owner && name !== DELETED)
      .map((group) => lever(tenant, group)),
  }),
  front(routes) {
    routes.get('/groups-management', (c) => {
      const rider = riderOf(c);
      return reply(
        c,
        groupsOf(c.var.tenant)
          .filter(({ owner }) => owner === rider)
          .map(tell),
      );
    });

    routes.post('/groups-management', async (c) => {
      const { email = '' } = await bodyOf<{ email?: string }>(c);
      if (!email.includes('@')) refuse(400, 'U114', 'Please check the e-mail address.');
      const group = found(riderOf(c), email);
      send(c.var.tenant, {
        kind: 'mail',
        to: email,
        subject: 'Your business account',
        text: `Colleagues join with the code ${group.code}.`,
      });
      return reply(c, tell(group));
    });

    routes.delete('/groups-management/:id', (c) => {
      const group = ownGroup(riderOf(c), c.req.param('id'));
      // The group stays under a name that no list shows, since old rides still name it.
      Object.assign(group, { name: DELETED, members: [] });
      return done(c);
    });

    routes.get('/groups-management/:id/requests', (c) =>
      reply(c, ownGroup(riderOf(c), c.req.param('id')).members.map(tellRequest)),
    );

    routes.patch('/groups-management/:id/requests/:request', async (c) => {
      const { members } = ownGroup(riderOf(c), c.req.param('id'));
      const member =
        members.find(({ id }) => id === Number(c.req.param('request'))) ?? notFound('This request');
      const { state } = await bodyOf<{ state?: Approval }>(c);
      // An owner can approve or refuse, and change their mind later, but can't set a request back
      // to waiting.
      if (state !== 'APPROVED' && state !== 'REJECTED') return refuse(400, 'G400', 'Something went wrong.');
      member.state = state;
      return done(c);
    });

    routes.get('/groups/requests', (c) =>
      reply(
        c,
        membershipsOf(riderOf(c)).map(({ member }) => tellRequest(member)),
      ),
    );

    routes.get('/groups', (c) =>
      reply(
        c,
        membershipsOf(riderOf(c))
          .filter(({ member }) => member.state === 'APPROVED')
          .map(({ group, member }) => ({ ...tell(group), approvalState: member.state })),
      ),
    );

    routes.post('/groups/:code/join', (c) => {
      const [rider, group] = [riderOf(c), byCode(c)];
      // A refused rider may ask again, which adds a new entry beside the old one.
      if (group.members.some((member) => member.rider === rider && member.state !== 'REJECTED')) {
        refuse(409, 'G409', 'You have already asked to join this business.');
      }
      // A company without an owner in the app lets everybody in: nobody would read its mail.
      join(rider, group, group.owner ? 'REQUESTED' : 'APPROVED');
      if (group.owner) {
        send(c.var.tenant, {
          kind: 'mail',
          to: group.email,
          subject: 'Somebody wants to join your business account',
          text: `${rider.customer.email || rider.customer.phone} would like to ride at your expense.`,
        });
      }
      return done(c);
    });

    routes.post('/groups/:code/leave', (c) => {
      const [rider, group] = [riderOf(c), byCode(c)];
      const others = group.members.filter((member) => member.rider !== rider);
      // Equal lengths mean that nothing was taken out, so the rider was never in this group.
      // Otherwise all entries of the rider go, refused ones included.
      if (others.length === group.members.length) notFound('This membership');
      group.members = others;
      return done(c);
    });
  },
};

/**
 * Gives a rider both sides to look at: an own group, where a colleague waits for an answer if one
 * is found, and an approved membership in another.
 */
export const demoBusiness = (rider: Rider) => {
  const own = found(rider, 'office@larch.example');
  const colleague = findRider(rider.tenant, ({ customer }) => customer.email?.startsWith('new@') ?? false);
  if (colleague) join(colleague, own);
  // New groups are added at the end of the list, so the first is still the company that the tenant
  // started with, and not the one founded above.
  const other = groupsOf(rider.tenant)[0];
  if (other) join(rider, other, 'APPROVED');
};
