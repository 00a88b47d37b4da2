import { hasPage } from './page';

/**
 * On phones, a small control takes touches beyond its edges. Browsers know nothing of that: there, this gives
 * each control an area of at least 44 points, below whatever it holds.
 */
if (hasPage) {
  const styles = document.createElement('style');
  styles.textContent = `
:is(button, [role=button], [role=tab], [role=checkbox], [role=radio], [role=switch])[class^=css-]:not([dir])::before {
  content: ''; position: absolute; z-index: -1; inset: min(0px, (100% - 44px) / 2);
}`;
  document.head.append(styles);
}
