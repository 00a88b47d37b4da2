import { hasPage } from './page';

interface DialogButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  press: () => void;
}
interface DialogRequest {
  role: 'alertdialog' | 'dialog';
  title: string;
  message?: string;
  /** Fields and other content between message and buttons. */
  content?: HTMLElement[];
  buttons: DialogButton[];
  /** Called on Escape or a click outside; without it the dialog stays until a button is chosen. */
  onCancel?: () => void;
}

let dialogCount = 0;

/**
 * A dialog that owes nothing to the screen below and stays when that screen goes. The browser's own modal
 * layer lies above every sheet of the app and keeps focus inside. Returns a function that closes it.
 */
export function openDialog({ role, title, message, content, buttons, onCancel }: DialogRequest): () => void {
  if (!hasPage) return () => {};
  addStyles();
  const id = `rider-dialog-${++dialogCount}`;
  const dialog = document.createElement('dialog');
  dialog.className = 'rider-dialog';
  dialog.setAttribute('role', role);
  dialog.setAttribute('aria-modal', 'true');

  const box = add(dialog, 'div', 'rider-dialog-box');
  const text = add(box, 'div', 'rider-dialog-text');
  if (title) {
    add(text, 'h2', '', title).id = `${id}-title`;
    dialog.setAttribute('aria-labelledby', `${id}-title`);
  }
  if (message) {
    add(text, 'p', '', message).id = `${id}-message`;
    dialog.setAttribute(title ? 'aria-describedby' : 'aria-labelledby', `${id}-message`);
  }
  if (content) text.append(...content);

  // Buttons beside each other end with the most likely answer; buttons below each other begin with it.
  const stacked = buttons.length > 2 || buttons.some((button) => button.text.length > 16);
  const ordered = stacked ? buttons.toReversed() : buttons;
  const row = add(box, 'div', stacked ? 'rider-dialog-buttons stacked' : 'rider-dialog-buttons');
  const likely = buttons.findLast((button) => (button.style ?? 'default') === 'default');
  const drawn = ordered.map((button) => {
    const element = add(
      row,
      'button',
      button === likely ? 'likely' : (button.style ?? 'default'),
      button.text,
    );
    element.type = 'button';
    element.addEventListener('click', () => close(button.press));
    return { element, button };
  });
  const safest =
    drawn.find(({ button }) => button === likely) ?? drawn.find(({ button }) => button.style === 'cancel');

  let closed = false;
  const close = (then?: () => void) => {
    if (closed) return;
    closed = true;
    dialog.close();
    dialog.remove();
    then?.();
  };

  let keyWentDownHere = false;
  dialog.addEventListener('keydown', (event) => {
    // Nothing below the dialog, and no listener of the page, may take these keys too.
    event.stopPropagation();
    // The key that caused the dialog must not answer it as well.
    if (event.repeat && event.key === 'Enter') event.preventDefault();
    keyWentDownHere ||= !event.repeat;
    if (event.key === 'Escape') {
      event.preventDefault();
      // A sheet below closes when the key comes up again.
      window.addEventListener('keyup', (up) => up.stopPropagation(), { capture: true, once: true });
      if (onCancel) close(onCancel);
    }
    if (event.key === 'Tab') keepFocusInside(dialog, event);
  });
  dialog.addEventListener('keypress', (event) => {
    if (!keyWentDownHere) event.preventDefault();
  });
  dialog.addEventListener('click', (event) => {
    if (event.target === dialog && onCancel) close(onCancel);
  });
  dialog.addEventListener('cancel', (event) => event.preventDefault());
  // Some browsers close a dialog on the second back gesture, whatever the page says.
  dialog.addEventListener('close', () => {
    if (closed) return;
    if (onCancel) close(onCancel);
    else dialog.showModal();
  });

  document.body.append(dialog);
  dialog.showModal();
  const first = content?.map((part) => part.querySelector<HTMLElement>('input, select')).find(Boolean);
  (first ?? (safest ?? drawn[0])?.element)?.focus();
  return () => close();
}

/** A labelled field for `content`. */
export function dialogField(label: string, value: string, type = 'text') {
  const field = document.createElement('label');
  field.textContent = label;
  const input = add(field, 'input', '');
  input.type = type;
  input.value = value;
  return { field, input };
}

export function dialogCheck(label: string, checked: boolean) {
  const field = document.createElement('label');
  field.className = 'check';
  const input = add(field, 'input', '');
  input.type = 'checkbox';
  input.checked = checked;
  field.append(label);
  return { field, input };
}

function add<Tag extends keyof HTMLElementTagNameMap>(
  parent: HTMLElement,
  tag: Tag,
  className: string,
  text?: string,
) {
  const element = document.createElement(tag);
  if (className) element.className = className;
  if (text !== undefined) {
    element.textContent = text;
    element.dir = 'auto';
  }
  parent.append(element);
  return element;
}

function keepFocusInside(dialog: HTMLElement, event: KeyboardEvent) {
  const stops = [...dialog.querySelectorAll<HTMLElement>('button, input, select, a[href]')];
  const [first, last] = [stops[0], stops.at(-1)];
  if (event.shiftKey && document.activeElement === first) {
    event.preventDefault();
    last?.focus();
  } else if (!event.shiftKey && document.activeElement === last) {
    event.preventDefault();
    first?.focus();
  }
}

function addStyles() {
  if (document.getElementById('rider-dialog-styles')) return;
  const styles = document.createElement('style');
  styles.id = 'rider-dialog-styles';
  styles.textContent = `
.rider-dialog {
  --surface: #fff; --ink: #15181c; --quiet: #59616b; --line: #dfe3e8; --field: #f4f6f8;
  --danger: #c4281c; --strong: #15181c; --on-strong: #fff;
  position: fixed; inset: 0; margin: auto; padding: 0; border: 0; width: min(21rem, calc(100vw - 3rem));
  background: transparent; color: var(--ink); overflow: visible;
  font: 400 15px/1.45 -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif;
}
.rider-dialog::backdrop { background: rgb(10 14 18 / 0.5); }
.rider-dialog-box {
  display: flex; flex-direction: column; max-height: calc(100dvh - 4rem); box-sizing: border-box;
  padding: 22px 20px 16px; border-radius: 20px; background: var(--surface);
  box-shadow: 0 18px 48px rgb(10 14 18 / 0.28);
}
.rider-dialog-text { overflow-y: auto; text-align: start; margin: -5px; padding: 5px; }
.rider-dialog h2 { margin: 0; font-size: 18px; line-height: 1.3; font-weight: 650; overflow-wrap: anywhere; }
.rider-dialog p { margin: 8px 0 0; color: var(--quiet); white-space: pre-line; overflow-wrap: anywhere; }
.rider-dialog label { display: block; margin-top: 14px; color: var(--quiet); font-size: 13px; }
.rider-dialog label.check { display: flex; align-items: center; gap: 10px; color: var(--ink); font-size: 15px; }
.rider-dialog input:not([type=checkbox]) {
  display: block; box-sizing: border-box; width: 100%; margin-top: 4px; padding: 11px 12px; border-radius: 12px;
  border: 1px solid var(--line); background: var(--field); color: var(--ink); font: inherit; font-size: 16px;
}
.rider-dialog input[type=checkbox] { width: 20px; height: 20px; margin: 0; accent-color: var(--strong); }
.rider-dialog-buttons { display: flex; gap: 8px; margin-top: 20px; flex-shrink: 0; }
.rider-dialog-buttons.stacked { flex-direction: column; }
.rider-dialog button {
  flex: 1 1 0; min-height: 46px; padding: 10px 12px; border: 0; border-radius: 14px; cursor: pointer;
  background: var(--field); color: var(--ink); font: inherit; font-weight: 600; overflow-wrap: anywhere;
}
.rider-dialog .stacked button { flex: none; }
.rider-dialog button.likely { background: var(--strong); color: var(--on-strong); }
.rider-dialog button.destructive { color: var(--danger); }
.rider-dialog :is(button, input):focus-visible { outline: 3px solid #4c8dff; outline-offset: 2px; }
@media (prefers-color-scheme: dark) {
  .rider-dialog {
    --surface: #23272d; --ink: #f2f4f6; --quiet: #b3bac2; --line: #434a53; --field: #333941;
    --danger: #ff8a7e; --strong: #f2f4f6; --on-strong: #15181c;
  }
}
@media (prefers-reduced-motion: no-preference) {
  .rider-dialog[open] .rider-dialog-box { animation: rider-dialog-in 0.14s ease-out; }
  @keyframes rider-dialog-in { from { opacity: 0; transform: scale(0.96); } }
}`;
  document.head.append(styles);
}
