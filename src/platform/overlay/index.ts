import { Fragment } from 'react';
import { Platform } from 'react-native';
import { FullWindowOverlay } from 'react-native-screens';
import type { Overlay as Contract } from './types';

export type * from './types';

// Android has no such layer: there the content lies above the screens and below dialogs.
export const Overlay = (Platform.OS === 'ios' ? FullWindowOverlay : Fragment) as Contract;
