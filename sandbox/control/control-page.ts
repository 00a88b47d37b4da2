import { html } from 'hono/html';
import JSON5 from 'json5';
import { builtInSettings } from '../../src/backend/settings/built-in-settings';
import { mergeSettings } from '../../src/backend/settings/merge-settings';
import { settingKeys } from '../../src/backend/settings/setting-keys';
import { DAY, HOUR, iso, MINUTE } from '../engine/clock';
import { type Call, numberIn, Refusal, type Routes, refuse, type Subsystem, tenantOf } from '../engine/http';
import type { Levers } from '../engine/levers';
import { type Markup, page } from '../engine/page';
import type { Fault } from '../engine/state';
import type { Message } from '../riders/outbox';
import { ridersOf } from '../riders/riders';
import { publishTerms } from '../riders/terms';
import { secrets } from '../secrets';
import type { Rules, SettingValue, Tenant } from '../tenants/tenant';
import type { Control } from './control';

const places = [
  ['/control', 'Messages and riders'],
  ['/control/requests', 'Requests'],
  ['/control/faults', 'Faults'],
] as const;

function frame(c: Call, title: string, content: Markup) {
  const operators = c.var.state.tenants.map(({ name }) => [`/control/operators/${name}`, name] as const);
  const links = [...places, ...operators].map(
    ([address, name]) =>
      html`<a class="button ${address === c.req.path ? '' : 'quiet'}" href="${address}">${name}</a>`,
  );
  return page(c, title, html`<nav>${links}</nav><h1>${title}</h1>${content}`);
}

/** Says why a form did nothing; the way back leads to what was typed. */
export function refusedForm(c: Call, { message, status }: Refusal) {
  c.status(status);
  return frame(
    c,
    'Nothing has changed',
    html`<p>${message}</p><button onclick="history.back()">Back</button>`,
  );
}

const time = (text: string) => text.slice(11, 19);

const kindNames = { sms: 'Text message', mail: 'E-mail', push: 'Notification' };

const messageCard = ({ at, tenant, kind, to, subject, text, code, link }: Message) => html`<section>
  <small>${time(at)} · ${tenant} · ${kindNames[kind]} to ${to}</small>
  <h2>${subject}</h2>
  ${code ? html`<p style="font-size:2rem;letter-spacing:.3em;margin:0"><b>${code}</b></p>` : html`<p>${text}</p>`}
  ${link ? html`<a class="button" href="${link}">Follow the link</a>` : ''}
</section>`;

const riderCard = (tenant: Tenant, index: number) => html`<details ${index === 0 ? 'open' : ''}>
  <summary><b>${tenant.name}</b> <small>code ${tenant.code}</small></summary>
  <section>
  ${ridersOf(tenant).map(
    ({ customer, situation }) => html`<p>
      <b>${situation ?? 'Signed up here'}</b><br />
      <code>${customer.email || 'no e-mail address'}</code> <code class="soft">${customer.phone}</code>
    </p>`,
  )}
  </section>
</details>`;

const shifts = [
  ['Ten minutes on', 10 * MINUTE],
  ['An hour on', HOUR],
  ['A day on', DAY],
] as const;

const overview = (c: Call) => {
  const { state, clock } = c.var;
  const vehicleCount = state.tenants[0]?.vehicleCount ?? 0;
  return frame(
    c,
    'Messages and riders',
    html`<div id="messages">
        ${state.outbox.length ? state.outbox.slice(0, 10).map(messageCard) : html`<p>Codes and mails appear here as soon as they are sent.</p>`}
      </div>
      <script>
        new BroadcastChannel('operator-time').postMessage(${clock.now()});
        setInterval(async () => {
          const answer = await fetch(location.href).catch(() => null);
          const next = answer && new DOMParser().parseFromString(await answer.text(), 'text/html');
          if (next) document.getElementById('messages').replaceWith(next.getElementById('messages'));
        }, 3000);
      </script>
      <h2>Riders to sign in as</h2>
      <p>They all share the password <code>${secrets.demoPassword}</code>.</p>
      ${state.tenants.map(riderCard)}
      <form method="post" action="/control/clock"><section>
        <h2>Clock: ${iso(clock.now()).replace('T', ' ').slice(0, 19)} UTC</h2>
        ${shifts.map(([name, shift]) => html`<button class="quiet" name="advance" value="${shift}">${name}</button>`)}
        <button class="quiet">Real time</button>
      </section></form>
      <form method="post" action="/control/clock"><section>
        <label>A day and time of your choice, in UTC
          <input name="time" type="datetime-local" required value="${iso(clock.now()).slice(0, 16)}" /></label>
        <button>Set</button>
      </section></form>
      <form method="post" action="/control/vehicles"><section>
        <h2>Vehicles</h2>
        <label>How many each operator has
          <input name="count" type="number" min="0" max="100000" required value="${vehicleCount}" /></label>
        <button>Save</button>
      </section></form>
      <form method="post" action="/control/reset"><section>
        <h2>Start over</h2>
        <p>Riders, rides, settings and messages become as they were at the start.</p>
        <button onclick="return confirm('Forget all riders, rides, settings and messages of now?')">Reset everything</button>
      </section></form>`,
  );
};

const requests = (c: Call) => {
  const { filter = '' } = c.req.query();
  const found = c.var.state.requests.filter(({ path }) => path.includes(filter)).slice(-100);
  return frame(
    c,
    'Requests',
    html`<form><label>Only paths with <input name="filter" value="${filter}" /></label></form>
      ${found.toReversed().map(
        (request) => html`<details>
          <summary>
            <small>${time(request.at)}</small> <b>${request.method}</b> ${request.path}
            <small>${request.status ?? 'no answer'} · ${request.service} · ${request.milliseconds ?? 0} ms</small>
            ${request.refusal && html`<br /><small>${request.refusal}</small>`}
          </summary>
          <pre style="overflow:auto">${JSON.stringify({ ...request, answer: request.answer?.() }, null, 2)}</pre>
        </details>`,
      )}`,
  );
};

const faults = (c: Call) =>
  frame(
    c,
    'Faults',
    html`<form method="post"><section>
        <h2>Let the next calls go wrong</h2>
        <label>Path, "*" for one piece, empty for every call
          <input name="path" placeholder="/rentals/*/operation" /></label>
        <label>Method
          <select name="method"><option value="">any</option>
            ${['GET', 'POST', 'PUT', 'PATCH', 'DELETE'].map((method) => html`<option>${method}</option>`)}
          </select></label>
        <label>What happens
          <select name="kind">
            <option value="status">refused</option>
            <option value="delay">done, answered late</option>
            <option value="empty">done, answered without a body</option>
            <option value="before">never arrives</option>
            <option value="after">done, the answer gets lost</option>
          </select></label>
        <label>Status <input name="status" type="number" min="200" max="599" required value="503" /></label>
        <label>Error code <input name="errorCode" placeholder="RATE_LIMITED" /></label>
        <label>Late by, in seconds <input name="delay" type="number" min="0" required value="10" /></label>
        <label>How many calls <input name="times" type="number" required value="1" min="1" /></label>
        <button>Set</button>
      </section></form>
      ${c.var.state.faults.map((fault) => html`<section><code>${JSON.stringify(fault)}</code></section>`)}
      <form method="post"><button class="quiet" name="clear" value="yes">Take all away</button></form>`,
  );

function readFault(form: Record<string, string>): Fault {
  const { path = '', method, kind, errorCode, status, delay, times } = form;
  const what: Record<string, Partial<Fault>> = {
    status: { status: numberIn(status), errorCode },
    delay: { delay: numberIn(delay) * 1000 },
    empty: { empty: true },
    before: { lost: 'before' },
    after: { lost: 'after' },
  };
  return { path, ...(method ? { method } : {}), times: numberIn(times), ...what[kind ?? ''] };
}

const knownFeatures = [
  'new-vehicle-sheet-ui',
  'on-demand:nearby-vehicles',
  'booking:mobile-flow-v2',
  'product-insights:amplitude',
];

const ruleNames: [name: keyof Rules, label: string][] = [
  ['accessTokenSeconds', 'Access tokens last, in seconds'],
  ['refreshTokenSeconds', 'Refresh tokens last, in seconds'],
  ['refreshGraceSeconds', 'A used refresh token is taken again for, in seconds'],
  ['codeSeconds', 'Sign-in codes last, in seconds'],
  ['codePauseSeconds', 'Seconds between two codes'],
  ['holdSeconds', 'Vehicles are held for, in seconds'],
  ['bankSeconds', 'Slow banks confirm a payment after, in seconds'],
  ['invoiceSeconds', 'Charging an open invoice takes, in seconds'],
];

const ruleSwitches: [name: keyof Rules, label: string][] = [
  ['roaming', 'Riders are abroad: only pay-as-you-go works for them'],
  ['licencesByVeriff', 'Driving licences are checked by Veriff, not by Onfido'],
  ['welcomeTutorial', 'A tutorial opens over the map at the first start'],
  ['verifyEmail', 'Sign-in by password waits for the link in the mail'],
  ['bankConfirms', 'Purchases wait for the page of the bank'],
  ['declinesCards', 'Banks refuse to pay what riders buy'],
  ['parkingPhotoOrNoEnd', 'No ride ends without its parking photo'],
];

const townOf = (tenant: Tenant) => `/control/operators/${tenant.name}/town`;

const townPage = (c: Call, tenant: Tenant, levers: Levers) =>
  frame(
    c,
    `${tenant.name} in town`,
    html`<p>What happens here shows in the app with its next look, after half a minute at most.</p>
      ${Object.entries(levers).map(
        ([about, levers]) => html`<details id="${about}" ${about === c.req.query('open') ? 'open' : ''}>
          <summary><b>${about}</b> <small>${levers.length || 'none now'}</small></summary>
          ${levers.map(
            ({ name, now, moves }) => html`<form method="post"><section>
              <h2>${name}</h2>
              <p class="soft">${now}</p>
              <input type="hidden" name="about" value="${about}" />
              <input type="hidden" name="name" value="${name}" />
              ${Object.keys(moves).map((move) => html`<button class="quiet" name="move" value="${move}">${move}</button>`)}
            </section></form>`,
          )}
        </details>`,
      )}`,
  );

/** Every setting as the app takes it now: what the operator says, over what is built in. */
const settingsNow = (tenant: Tenant) =>
  mergeSettings(
    builtInSettings({ applicationId: '…', home: tenant.appLink }),
    Object.entries(tenant.settings).map(([key, value]) => ({ key, value })),
  );

const asText = (value: unknown) => JSON.stringify(value, null, 2);
const monospace = 'font-family:monospace;font-size:.9rem';

const operatorPage = (c: Call, tenant: Tenant, notice = '', settings = asText(tenant.settings)) => {
  const keys = [...new Set([...tenant.features, ...knownFeatures])];
  return frame(
    c,
    tenant.name,
    html`${notice && html`<section><b>${notice}</b></section>`}
      <p><a class="button" href="${townOf(tenant)}">Make things happen in town</a></p>
      <form method="post"><section>
        <h2>Features</h2>
        ${keys.map((key) => {
          const box = html`<input type="checkbox" name="feature" value="${key}" ${tenant.features.includes(key) ? 'checked' : ''} />`;
          return html`<label>${box} ${key}</label>`;
        })}
        <label>Another one <input name="feature" /></label>
        <button name="form" value="features">Save</button>
      </section></form>
      <form method="post"><section>
        <h2>Directory entry</h2>
        <p>${tenant.withoutCoreUrl ? 'Names no core address: the app has to remember the last one.' : 'Complete.'}</p>
        <button name="form" value="coreUrl">${tenant.withoutCoreUrl ? 'Name the core address' : 'Leave out the core address'}</button>
      </section></form>
      <form method="post"><section>
        <h2>Rules</h2>
        ${ruleNames.map(
          ([name, label]) => html`<label>${label}
            <input type="number" min="0" required name="${name}" value="${Number(tenant.rules[name])}" /></label>`,
        )}
        ${ruleSwitches.map(([name, label]) => {
          const box = html`<input type="checkbox" name="${name}" value="yes" ${tenant.rules[name] ? 'checked' : ''} />`;
          return html`<label>${box} ${label}</label>`;
        })}
        <button name="form" value="rules">Save</button>
      </section></form>
      <form method="post"><section>
        <h2>Terms and conditions</h2>
        <p>Riders have to accept a new version before their next ride.</p>
        <button name="form" value="terms">Publish a new version</button>
      </section></form>
      <form method="post" action="#settings"><section>
        <h2 id="settings">Settings</h2>
        ${notice && html`<p><b>${notice}</b></p>`}
        <p>What isn't here has the app's built-in value.</p>
        <textarea name="settings" rows="24" spellcheck="false" style="${monospace}">${settings}</textarea>
        <button name="form" value="settings">Save</button>
      </section></form>
      <section>
        <h2>All that can be set, as it is now</h2>
        <p>Copy from here what you want to change. What each means stands in <code>src/backend/settings/tenant-settings.ts</code>.</p>
        ${Object.entries(settingsNow(tenant)).map(
          ([key, value]) => html`<details>
            <summary><code>${key}</code> <small>${key in tenant.settings ? 'set above' : 'built in'}</small></summary>
            <pre style="overflow:auto;${monospace}">${JSON.stringify(key)}: ${asText(value)}</pre>
          </details>`,
        )}
      </section>`,
  );
};

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value);

/** Reads settings that somebody typed, and says what is wrong with them. A comma too many does no harm. */
function readSettings(text: string): Record<string, SettingValue> {
  let config: Record<string, SettingValue>;
  try {
    config = JSON5.parse(text);
  } catch (error) {
    const { lineNumber, columnNumber } = error as { lineNumber: number; columnNumber: number };
    const rest = text
      .split('\n')
      [lineNumber - 1]?.slice(columnNumber - 1)
      .trim();
    return refuse(
      400,
      'X400',
      `Not saved. Line ${lineNumber} makes no sense from here on: ${rest || 'its end'}`,
    );
  }
  const wrong = isRecord(config) ? Object.keys(config).find((key) => !isRecord(config[key])) : 'The whole';
  if (wrong) refuse(400, 'X400', `Not saved. ${wrong} has to be a record: { … }`);
  return config;
}

/** Does what a form asks for, and tells from when on it holds. */
function change(tenant: Tenant, form: Record<string, string[]>): string {
  const [kind] = form.form ?? [];
  if (kind === 'terms') {
    publishTerms(tenant);
    return 'Published. Riders are asked before their next ride.';
  }
  if (kind === 'rules') {
    const numbers = ruleNames.map(([name]) => [name, numberIn(form[name]?.[0])]);
    const switches = ruleSwitches.map(([name]) => [name, !!form[name]]);
    Object.assign(tenant.rules, Object.fromEntries([...numbers, ...switches]));
    return 'Saved. It holds from now on.';
  }
  if (kind === 'features') tenant.features = (form.feature ?? []).filter(Boolean);
  if (kind === 'coreUrl') tenant.withoutCoreUrl = !tenant.withoutCoreUrl;
  if (kind === 'settings') tenant.settings = readSettings(form.settings?.[0] ?? '');
  const unknown = Object.keys(tenant.settings).find((key) => !settingKeys.some((known) => known === key));
  const hint = kind === 'settings' && unknown ? ` No app asks for "${unknown}": is it misspelt?` : '';
  return `Saved until the operator ends. Reload the app to see it. What should stay belongs into operator.ts.${hint}`;
}

const formOf = async (c: Call) => {
  const fields = await c.req.parseBody({ all: true });
  return Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [name, [value].flat().map(String)]),
  );
};
const firstOf = async (c: Call): Promise<Record<string, string>> =>
  Object.fromEntries(Object.entries(await formOf(c)).map(([name, [value = '']]) => [name, value]));

function levers(routes: Routes, control: Control) {
  const then = (action: (c: Call, form: Record<string, string>) => void) => async (c: Call) => {
    action(c, await firstOf(c));
    return c.redirect('/control', 303);
  };
  routes.post(
    '/control/reset',
    then(() => control.reset()),
  );
  routes.post(
    '/control/vehicles',
    then((_, { count }) => control.setVehicles(numberIn(count))),
  );
  routes.post(
    '/control/clock',
    then((c, { advance, time }) => {
      const { clock } = c.var;
      if (time) clock.set(numberIn(Date.parse(`${time}Z`)));
      else if (advance) clock.advance(numberIn(advance));
      else clock.reset();
    }),
  );
}

export const controlPage = (control: Control): Subsystem => ({
  outside(routes) {
    routes.get('/control', overview);
    routes.get('/control/requests', requests);
    routes.get('/control/faults', faults);
    routes.post('/control/faults', async (c) => {
      const form = await firstOf(c);
      if (form.clear) c.var.state.faults.length = 0;
      else control.fail(readFault(form));
      return c.redirect('/control/faults', 303);
    });
    levers(routes, control);

    routes.get('/control/operators/:tenant', (c) => operatorPage(c, tenantOf(c)));
    routes.get('/control/operators/:tenant/town', (c) =>
      townPage(c, tenantOf(c), control.leversOf(tenantOf(c))),
    );
    routes.post('/control/operators/:tenant/town', async (c) => {
      const { about = '', name = '', move = '' } = await firstOf(c);
      const tenant = tenantOf(c);
      control.pull(about, name, move, tenant.name);
      return c.redirect(
        `${townOf(tenant)}?open=${encodeURIComponent(about)}#${encodeURIComponent(about)}`,
        303,
      );
    });
    routes.post('/control/operators/:tenant', async (c) => {
      const tenant = tenantOf(c);
      const form = await formOf(c);
      try {
        return operatorPage(c, tenant, change(tenant, form));
      } catch (error) {
        // What was typed stays, to be mended.
        if (error instanceof Refusal) return operatorPage(c, tenant, error.message, form.settings?.[0]);
        throw error;
      }
    });
  },
});
