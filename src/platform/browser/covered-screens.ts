/**
 * A covered screen keeps its measures, as it does on phones. Browsers take it out of the page, and its sheets
 * would come back at another height.
 */
const isInPage = ({ target }: ResizeObserverEntry) => target.getClientRects().length > 0;

if (typeof window !== 'undefined' && window.ResizeObserver) {
  window.ResizeObserver = class extends window.ResizeObserver {
    constructor(tell: ResizeObserverCallback) {
      super((entries, observer) => {
        const seen = entries.filter(isInPage);
        if (seen.length) tell(seen, observer);
      });
    }
  };
}
