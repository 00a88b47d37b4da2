import { Fragment } from 'react';
import type { Overlay as Contract } from './types';

export type * from './types';

export const Overlay: Contract = Fragment;
