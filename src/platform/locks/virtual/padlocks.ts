/*
 * Keeps three things in step: the places in `handles.locks`, their copy in session storage and the
 * row of buttons on the page. A click on a button opens a dialog, whose choices change `handles`
 * and then call `showLocks`, which saves the places and draws the row anew. The trouble is a
 * single value shared by all locks, and it isn't saved with them. When the module loads in a page,
 * the saved places are read back and drawn.
 */
import { openDialog } from '../../browser/dialog';
import { handles, type LockTrouble } from '../../browser/handles';
import { keptTexts } from '../../browser/kept-texts';
import { hasPage } from '../../browser/page';

// Draws the locks that the app has spoken to over the page's edge: to look at, to turn by hand, and to make
// trouble with.

/** Bolts are kept with the browser's tab: a reload of the page doesn't move them. */
const kept = keptTexts('sessionStorage', 'rider:');
const KEPT = 'locks';

const troubles: [LockTrouble, string][] = [
  ['away', 'Out of reach'],
  ['slow', 'Slow'],
  ['jammed', 'Jammed'],
  ['silent', 'Silent'],
  ['breaks off', 'Breaks off in the middle'],
];

function handle(name: string) {
  // Every place but "closed" counts as open here, so a bolt stuck halfway would be offered to be
  // closed.
  const isOpen = handles.locks[name] !== 'closed';
  const now = troubles.find(([trouble]) => trouble === handles.lockTrouble)?.[1].toLowerCase();
  const choose = (trouble: LockTrouble | null) => () => {
    handles.lockTrouble = trouble;
    showLocks();
  };
  openDialog({
    role: 'dialog',
    title: `${name} is ${isOpen ? 'open' : 'closed'}`,
    message: now ? `Its trouble: ${now}.` : 'A stand-in for the lock of your vehicle.',
    // A dialog draws more than two buttons from the last to the first.
    buttons: [
      {
        text: 'Walk away from it',
        style: 'cancel',
        press() {
          // With its entry gone, the lock is missing from the next drawing and from the saved text
          // as well.
          delete handles.locks[name];
          showLocks();
        },
      },
      ...troubles
        .map(([trouble, text]) =>
          trouble === handles.lockTrouble
            ? { text: 'No trouble any more', press: choose(null) }
            : { text, style: 'destructive' as const, press: choose(trouble) },
        )
        .reverse(),
      {
        text: isOpen ? 'Close it by hand' : 'Open it by hand',
        press() {
          handles.locks[name] = isOpen ? 'closed' : 'open';
          showLocks();
        },
      },
    ],
    onCancel: () => {},
  });
}

function draw(name: string) {
  const place = handles.locks[name];
  const button = document.createElement('button');
  button.type = 'button';
  button.dataset.place = place;
  if (handles.lockTrouble) button.dataset.trouble = handles.lockTrouble;
  button.setAttribute('aria-label', `Lock ${name}, ${place}`);
  // The body's top edge is at 11. The closed shackle comes down to it again, from 7 by 4, while
  // the open one ends in the air at 16.6, 4.
  const shackle = place === 'closed' ? 'M7 11V7a5 5 0 0 1 10 0v4' : 'M7 11V6a5 5 0 0 1 9.6-2';
  button.innerHTML = `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${shackle}"/><rect x="4" y="11" width="16" height="10" rx="2"/></svg>`;
  button.addEventListener('click', () => handle(name));
  return button;
}

export function showLocks() {
  if (!hasPage) return;
  void kept.setItem(KEPT, JSON.stringify(handles.locks));
  // The row and its styles are made once and found again by their id; later calls only exchange
  // the buttons, and the old click listeners go with them.
  let row = document.getElementById('rider-locks');
  if (!row) {
    row = document.createElement('div');
    row.id = 'rider-locks';
    const styles = document.createElement('style');
    styles.textContent = `
#rider-locks { position: fixed; z-index: 2000000; inset-inline-start: 0; top: 84px; display: grid; gap: 8px; }
#rider-locks button {
  width: 44px; height: 48px; padding: 10px; border: 0; border-start-end-radius: 14px; border-end-end-radius: 14px;
  background: #b3261e; color: #fff; box-shadow: 0 2px 10px rgb(10 14 18 / 0.3); cursor: pointer;
}
#rider-locks [data-place=open] { background: #1b7a43; }
#rider-locks [data-trouble] { outline: 3px dashed #ffb300; outline-offset: -3px; }
#rider-locks svg { display: block; fill: none; stroke: currentcolor; stroke-width: 2.4; stroke-linecap: round; }
#rider-locks rect { fill: currentcolor; }`;
    document.head.append(styles);
    document.body.append(row);
  }
  row.replaceChildren(...Object.keys(handles.locks).map(draw));
}

if (hasPage) {
  void kept.getItem(KEPT).then((locks) => {
    if (!locks) return;
    // Reading ends after the module has loaded, so locks may have been set meanwhile. Those win
    // because they are spread last: a saved "closed" gives way to a present "open" of the same
    // name.
    handles.locks = { ...JSON.parse(locks), ...handles.locks };
    showLocks();
  });
}
