import type { Page } from '@playwright/test';

/** Enlarges all texts, as phones do for riders who have asked for it. */
function enlargeText(percent: number) {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(`html { text-size-adjust: ${percent}% !important; }`);
  document.adoptedStyleSheets.push(sheet);
}

/**
 * Whenever the rider presses something, complains if that is covered or sticks out of the screen, and of each heading,
 * amount and time that its box cuts off.
 */
function complainOfLackingRoom() {
  const told = new Set<string>();
  const complain = (text: string) => {
    if (!told.has(text)) console.error(text);
    told.add(text);
  };
  const nameOf = (element: Element) =>
    element.getAttribute('aria-label') || element.textContent || element.outerHTML.slice(0, 150);
  const scrolls = ({ overflowX, overflowY }: CSSStyleDeclaration) =>
    /auto|scroll/.test(overflowX + overflowY);

  /** The part of the screen in which an element of a list can be seen; the rider can move it there. */
  const findWindow = (element: Element) => {
    const seen = { left: 0, top: 0, right: innerWidth, bottom: innerHeight, moves: false };
    for (let box = element.parentElement; box; box = box.parentElement) {
      if (!scrolls(getComputedStyle(box))) continue;
      const { left, top, right, bottom } = box.getBoundingClientRect();
      seen.left = Math.max(seen.left, left);
      seen.top = Math.max(seen.top, top);
      seen.right = Math.min(seen.right, right);
      seen.bottom = Math.min(seen.bottom, bottom);
      seen.moves = true;
    }
    return seen;
  };

  const checkPressed = (pressed: Element) => {
    const { left, right, top, bottom, width, height } = pressed.getBoundingClientRect();
    // What lies behind a menu and closes it is as high as the screen, and has moved aside with it.
    if (height >= innerHeight) return;
    const seen = findWindow(pressed);
    const isOutside = left < -1 || top < -1 || right > innerWidth + 1 || bottom > innerHeight + 1;
    if (isOutside && !seen.moves) complain(`Sticks out of the screen: ${nameOf(pressed)}`);
    // So far from its corners, even a round button has its face.
    const inset = 0.15 * Math.min(width, height) + 1;
    for (const x of [left + inset, left + width / 2, right - inset]) {
      for (const y of [top + inset, top + height / 2, bottom - inset]) {
        if (x < seen.left || x > seen.right || y < seen.top || y > seen.bottom) continue;
        const found = document.elementFromPoint(x, y);
        if (found && !pressed.contains(found)) complain(`Covered: ${nameOf(pressed)}, by ${nameOf(found)}`);
      }
    }
  };

  const matters = (element: Element, text: string) =>
    element.closest('[role=heading]') || /[€£]|GBP|EUR|\d:\d\d|\d ?(min|km|%)/.test(text);
  const isWhole = (text: Text, first: Element) => {
    const range = document.createRange();
    range.selectNodeContents(text);
    const { left, right, top, bottom } = range.getBoundingClientRect();
    const line = range.getClientRects()[0]?.height ?? 0;
    // Letters are lower than their line, and the blank at which a line breaks may hang over its end.
    const spare = { x: bottom - top > 1.5 * line ? line / 2 : 1, y: line / 4 };
    for (let box: Element | null = first; box; box = box.parentElement) {
      const style = getComputedStyle(box);
      if (scrolls(style)) return true;
      if (style.overflowX === 'visible' && style.overflowY === 'visible') continue;
      const edge = box.getBoundingClientRect();
      const isInside =
        left > edge.left - spare.x &&
        right < edge.right + spare.x &&
        top > edge.top - spare.y &&
        bottom < edge.bottom + spare.y;
      if (!isInside) return false;
    }
    return true;
  };
  const checkTexts = () => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      const element = text.parentElement;
      if (!element || element.closest('[aria-hidden=true], [inert], style, script')) continue;
      if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
      // A text as small as a point is there to be heard.
      if (element.clientWidth === 1 || !matters(element, text.data)) continue;
      if (!isWhole(text, element)) complain(`Cut off: ${text.data}`);
    }
  };

  addEventListener(
    'touchstart',
    ({ target }) => {
      const pressed = (target as Element).closest('button, a, input, [role], [tabindex]');
      if (pressed && !pressed.matches('canvas')) checkPressed(pressed);
      checkTexts();
    },
    true,
  );
}

/** Gives the rider a small phone with large text, and fails the journey where the app lacks room on it. */
export async function takeSmallPhone(page: Page) {
  await page.setViewportSize({ width: 320, height: 568 });
  await page.addInitScript(enlargeText, 130);
  await page.addInitScript(complainOfLackingRoom);
}
