/** The kit of the older screens, drawn in the legacy palette (design/theming/legacy-palette). */
export { StatusBar } from '../forms/step-bar';
export { ButtonComponent as Button, ButtonIconRightComponent as ButtonIconRight } from './button';
export { ButtonSubmit } from './button-submit';
export { CheckBox } from './check-box';
export { InfoDialog } from './info-dialog';
export { Input } from './input';
export { ButtonInsurance, ButtonTailbox } from './map-buttons';
export { ModalBottom } from './modal-bottom';
export * as ModalElements from './modal-elements';
export { NavigationComponent as NavigationItem } from './navigation-item';
export { ProgressBar } from './progress-bar';
export { ButtonTimerReservation } from './reservation-timer';
export { ScreenSafeArea } from './screen-safe-area';
export { ScrollHintView } from './scroll-hint-view';
export { SimpleCarousel } from './simple-carousel';
export { Spinner } from './spinner';
export { TextComponent as Text, TitleComponent as Title } from './text';
export { DefaultBox as Box, IconTitle } from './tiles';
