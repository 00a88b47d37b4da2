/** Unit tests run the browser's forms without a page. */
export const hasPage = typeof document !== 'undefined' && typeof document.createElement === 'function';
