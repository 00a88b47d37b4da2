export { ActionScreen } from './action-screen';
export { ClosablePage } from './closable-page';
export { InfoBlock, type InfoBlockProps } from './info-block';
export { Page } from './page';
export { Screen } from './screen';
export { ScreenScrollContext } from './screen-scroll';
