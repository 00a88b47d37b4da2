export { ActionScreen, FailedScreen } from './action-screen';
export { HeadedPage } from './headed-page';
export { InfoBlock, type InfoBlockProps } from './info-block';
export { Page } from './page';
export { Screen } from './screen';
export { ScreenScrollContext } from './screen-scroll';
