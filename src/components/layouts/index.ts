export { ActionScreen, FailedScreen } from './action-screen';
export { HeadedPage } from './headed-page';

export { Page } from './page';
export { Screen } from './screen';
export { ScreenScrollContext } from './screen-scroll';
