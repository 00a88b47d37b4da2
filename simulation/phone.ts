import { secrets } from '../sandbox/secrets';
import { center } from '../sandbox/town/ground';
import type { LockTrouble } from '../src/platform/browser/handles';
import type { StartApp, Wanted } from './bundle';
import { cause, forgetTimers, moment, type Press, pass } from './clock';
import { luck } from './luck';
import { type Fate, isChange, type Network, riderIn } from './network';
import { createScreens } from './screens';
import { farewells as goodbyes, visits } from './visits';

/** What the phone may have lost when the app is opened again, as the rider would put it. */
export const losses = {
  'half a record': ' Half of what it kept is cut off.',
  storage: ' It was deleted and installed anew.',
  keys: ' The phone was restored from a copy, which holds no keys.',
};

export const heldLonger = 'The vehicle is held for longer';

/** Whether an action says that a press came to nothing. */
const isFailureOf = ({ wanted }: Press, type: string) =>
  / fail$/.test(type) && wanted.startsWith(type.replace(/ fail$/, ''));

/** The phone keeps what is stored, while the app on it comes and goes. */
export function createPhone(
  startApp: StartApp,
  network: Network,
  takePhoto: () => string,
  phoneStorage = { plain: new Map<string, string>(), secure: new Map<string, string>(), isFull: false },
) {
  const summaries: (number | undefined)[] = [];
  /** Failures that the app told although the change had worked by then. */
  const wrongFailures: string[] = [];
  /** What the app has told the rider in alerts. */
  const said: { text: string; at: number }[] = [];
  let presses = 0;
  let farewells = 0;
  let wasFull = false;
  /** The number of the last press before the operator ended all rides. */
  let overruled = 0;
  let agrees = false;
  let lockTrouble: LockTrouble | null = null;
  /** The vehicles' locks. Their bolts stay where they are when the app ends. */
  const locks = {};
  /**
   * True while the rider closes a screen. When the app closes it, the screen tells the workflow that waits for it.
   */
  let isLeaving = false;
  let run = {} as ReturnType<typeof launch>;

  function launch() {
    Object.assign(globalThis, { phoneStorage });
    const app = startApp();
    secrets.apiSigning = app.Env.API_SIGNING_SECRET ?? '';
    app.setTransport(network.connect());
    Object.assign(app.handles, { locks, lockTrouble });
    const { store, restore, close } = app.createStore();

    store.dispatch(
      app.addAppListener({
        predicate({ type }) {
          // The rider sees by the time on the hold's sheet that it has worked; nothing else tells them.
          if (type === app.map.extendReservationSuccess.type) said.push({ text: heldLonger, at: moment() });
          const press = cause.getStore();
          if (!press || !isFailureOf(press, type)) return false;
          press.hasFailed = true;
          if (press.isCalm && network.isCalm()) noteFailure(press, network.calls);
          return false;
        },
        effect() {},
      }),
    );

    const whenReady = () =>
      new Promise<void>((resolve) => {
        if (store.getState().auth.appLoaded) return resolve();
        const stop = store.subscribe(() => {
          if (!store.getState().auth.appLoaded) return;
          stop();
          resolve();
        });
      });
    const screens = createScreens({
      whenReady,
      onOpen({ name, params }) {
        const ride = params?.rental as { id: number } | undefined;
        // These screens tell of a purchase themselves, in place of an alert.
        const thank = () => {
          said.push({ text: `Package buy successful: see ${name}`, at: moment() });
          return true;
        };
        if (params?.ridePassPurchaseSuccess) thank();
        // They ask what became of a purchase that a link calls paid.
        if (String(params?.success) === 'true') {
          if (name === 'Payment') store.dispatch(app.payment.checkPurchases());
          if (name === 'RidePasses') store.dispatch(app.payment.checkPurchases(thank));
        }
        if (name === 'Summary') summaries.push(ride?.id);
      },
      onClose({ name, params = {} }) {
        if (name === 'Summary') store.dispatch(app.map.setMultipleRentalProcess(false, null, ''));
        const farewell = !isLeaving && goodbyes[name]?.({ app, params });
        if (farewell) store.dispatch(farewell);
      },
    });
    Object.assign(app.NavigationService, screens.service);
    app.watchGroupRide();

    restore();
    store.dispatch(app.setNetInfo({ type: 'wifi', isConnected: true, isInternetReachable: true }));
    return { app, store, close, screens, follow: app.createAppStateHandler('active'), isMapOpen: false };
  }

  function noteFailure({ number, name }: Press, calls: Network['calls']) {
    const worked = calls.find(
      ({ press, method, path, status }) =>
        press?.number === number &&
        isChange(method, path) &&
        status === 200 &&
        // A press before the operator ended all rides doesn't count: its ride is gone, whatever has worked.
        number > overruled &&
        // This wish only leads to a bank, where nobody has paid yet.
        name !== 'buy credit at my bank' &&
        // A purchase that the app keeps open is told as being processed.
        !(path === '/packages/buy' && Object.keys(run.store.getState().openPurchases).length),
    );
    if (worked)
      wrongFailures.push(
        `"${name}" worked, and the app says that it failed (press ${number}, ${worked.path})`,
      );
  }

  const state = () => run.store.getState();
  const isInside = () => state().auth.isAuthorized && state().auth.appLoaded;

  /** The map starts its loops when it opens, and again for each rider. */
  function openMap() {
    const { app, store } = run;
    if (isInside() && !run.isMapOpen) {
      store.dispatch(app.map.setRegionInfo({ longitude: center[0], latitude: center[1], rad: 5 }));
      // The simulation runs only those of the map's loops that matter to rides. Stations and places cost as much
      // time as all the rest.
      store.dispatch(app.map.getRentalFor6sec());
      store.dispatch(app.map.scheduleGetVehicle());
      store.dispatch(app.map.getActiveRental());
    }
    run.isMapOpen = isInside();
    // Signing out brings the splash screen back, which starts anew.
    const { appLoaded, isInitialIsSignedInProgress } = state().auth;
    if (!appLoaded && !isInitialIsSignedInProgress) store.dispatch(app.auth.isSignedIn({ firstOpen: true }));
  }

  /** The rider reads what the app has to say, and answers one way or the other. */
  function answerAlerts() {
    const { openAlert, pressAlertButton } = run.app.alerts;
    for (let alert = openAlert(); alert; alert = openAlert()) {
      said.push({ text: [alert.title, alert.message].filter(Boolean).join(': '), at: moment() });
      const choice = agrees ? alert.buttons.length - 1 : Math.floor(luck() * alert.buttons.length);
      pressAlertButton(alert.buttons[choice]?.text ?? '');
    }
  }

  /** Whatever opened is looked at, and closed again. Summaries wait until the rider rates, or has had enough. */
  function leaveScreens() {
    const { screens, app } = run;
    while (screens.stack.length > 1) {
      const { name, params = {} } = screens.inFront();
      if (name === 'Summary' && !agrees) return;
      isLeaving = true;
      screens.service.back();
      isLeaving = false;
      const isPatient = agrees || luck() < 0.7;
      const wanted = isPatient
        ? visits[name]?.({ app, params, takePhoto })
        : goodbyes[name]?.({ app, params });
      if (wanted) press(`do what ${name} asks for`, [wanted]);
    }
  }

  /** The rider who is signed in, or null. The app itself may not know yet whom it serves. */
  const rider = () => (state().auth.isAuthorized ? riderIn(state().credentials.accessToken || null) : null);

  /** Presses a button. The fate is that of the changing call. */
  function press(name: string, actions: Wanted[], fate: Fate = 'fine') {
    const [action] = actions;
    const wanted = action && 'type' in action ? String(action.type) : '';
    const isCalm = network.isCalm();
    const press: Press = { number: ++presses, name, rider: rider(), wanted, hasFailed: false, isCalm };
    if (name === 'sign out') farewells++;
    if (fate !== 'fine') network.fateOf.set(press.number, fate);
    cause.run(press, () => {
      for (const action of actions) run.store.dispatch(action);
    });
  }

  return {
    state,
    isInside,
    rider,
    app: () => run.app,
    screens: () => run.screens,
    /** The rides whose summaries have opened. */
    summaries,
    /** All that the phone keeps, by name. */
    stored: () => [...phoneStorage.plain, ...phoneStorage.secure],
    wrongFailures,
    said,
    presses: () => presses,
    /** How often the rider has signed out. */
    farewells: () => farewells,
    /** Whether the phone was full, so that no sign-in could be kept. */
    wasFull: () => wasFull,

    async open() {
      run = launch();
      await pass(1000);
      run.store.dispatch(run.app.auth.isSignedIn({ firstOpen: true }));
    },
    /** Ends the app as the system does: what it was waiting for is lost. */
    kill() {
      network.endApp();
      run.close();
      forgetTimers();
    },
    /** Makes the phone lose something before the app is opened again. */
    lose(what?: keyof typeof losses) {
      const { plain, secure } = phoneStorage;
      const root = plain.get('persist:root') ?? '';
      if (what === 'half a record') plain.set('persist:root', root.slice(0, root.length / 2));
      if (what === 'storage') plain.clear();
      if (what === 'keys') secure.clear();
      if (what === 'storage' || what === 'keys') farewells++;
    },
    /**
     * Makes the phone full, or gives it room again. What can't be written is gone when the app ends, also a new
     * sign-in.
     */
    fill(isFull: boolean) {
      phoneStorage.isFull = isFull;
      wasFull ||= isFull;
    },
    /** Notes that something has changed elsewhere: what was under way may be gone, whatever has worked. */
    overrule() {
      overruled = presses;
    },
    follow: (lifecycle: 'active' | 'background') => run.follow(lifecycle),
    /** The bank's address that the app has opened last. */
    takePaymentPage() {
      const { openedLinks } = run.app.handles;
      const address = openedLinks.findLast((link) => link.includes('/bank/'));
      openedLinks.length = 0;
      return address;
    },
    /** Has the rider look at the app: alerts are answered, and screens open and close with the state. */
    look() {
      answerAlerts();
      leaveScreens();
      openMap();
    },
    /** Makes the rider press the last button of each alert from now on, and close what is open. */
    agree() {
      agrees = true;
    },
    setLockTrouble(trouble: LockTrouble | null) {
      lockTrouble = trouble;
      run.app.handles.lockTrouble = trouble;
    },
    press,
  };
}
export type Phone = ReturnType<typeof createPhone>;
