import { useEffect } from 'react';
import { explainFailure } from './error-alert';

/** Tells the rider of a query's failure where the screen has no place for it. */
export const useExplained = (error: unknown) => useEffect(() => explainFailure(error), [error]);
