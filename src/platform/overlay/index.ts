import { createElement, Fragment } from 'react';
import { Platform } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import type { Overlay as Contract } from './types';

export type * from './types';

export const Overlay: Contract = ({ children }) =>
  // Android has no layer above everything: there the content lies above the screens and below dialogs.
  Platform.OS === 'ios'
    ? // With a modal container, a screen reader would hear nothing of the screen below as long as the layer is there.
      createElement(FullWindowOverlay, { unstable_accessibilityContainerViewIsModal: false, children })
    : createElement(Fragment, null, children);
