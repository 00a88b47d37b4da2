/** What the forms of sign-in, onboarding, payment and profile are made of. */

export { noOutline } from '#/design/accessibility';
export { isValidEmail } from './email';
export { createMarkdownLink, Markdown } from './markdown';
export { StatusBar } from './step-bar';
export { placeholderColor, stylesForm, stylesHeadings } from './styles';
export { SwitchRow } from './switch-row';
export { AuthTestID } from './test-ids';
