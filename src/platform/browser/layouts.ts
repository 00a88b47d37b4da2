import { UIManager } from 'react-native';
import { hasPage } from './page';

/**
 * Measures at once and with few looks at the page. Browsers' views would be measured later, when a busy phone has
 * time for it, and each with a walk through all that lies around it.
 */
if (hasPage) {
  UIManager.measure = (node: unknown, tell) => {
    const view = node as HTMLElement | null;
    if (!view?.isConnected) return;
    const { left, top } = view.getBoundingClientRect();
    tell(view.offsetLeft, view.offsetTop, view.offsetWidth, view.offsetHeight, left, top);
  };
}
