import { skipToken } from '@reduxjs/toolkit/query';
import { useEffect, useState } from 'react';
import { useAcceptBranchTermsMutation, useGetBranchTermsQuery } from '#/backend/queries/terms';
import { useAppSelector } from '#/foundation/store';
import { openExternalURL } from '#/foundation/urls';
import { getTermsDocument, parseEffectiveDate } from './document';
import type { TermsLocator } from './rules';

/** What has just gone wrong with the terms, until the rider puts the notice away or tries again. */
export type TermsNotice = 'offline' | 'openFailed' | 'saveFailed' | null;

/** Loads the terms of one place or vehicle, and accepts them. */
export function useTermsAcceptance(locator?: TermsLocator) {
  // The connection; null while nobody knows yet. Then nothing is sent, and nothing is said about it either.
  const isReachable = useAppSelector(({ netInfo }) => netInfo.isInternetReachable);
  const isOnline = isReachable === true;
  const isOffline = isReachable === false;
  const [wasOnline, setWasOnline] = useState(isOnline);
  if (isOnline && !wasOnline) setWasOnline(true);

  const { currentData, error, isError, isSuccess, isFetching, refetch } = useGetBranchTermsQuery(
    locator && wasOnline ? locator : skipToken,
    // The terms are loaded anew: those of an earlier visit may have been replaced.
    { refetchOnMountOrArgChange: true },
  );
  const [send, { isLoading: isAccepting }] = useAcceptBranchTermsMutation();
  const document = getTermsDocument({
    locator,
    data: currentData,
    error: isError ? error : undefined,
    isSuccess: isSuccess && !isFetching,
  });

  const [notice, setNotice] = useState<TermsNotice>(null);
  useEffect(() => {
    setNotice((last) => (isOffline ? 'offline' : last === 'offline' ? null : last));
  }, [isOffline]);

  return {
    document,
    effectiveDate: parseEffectiveDate(currentData?.termsAndConditions?.effectiveFrom),
    notice,
    dismissNotice: () => setNotice(null),
    isAccepting,

    async openDocument() {
      if (document.status === 'ready' && !(await openExternalURL(document.url))) setNotice('openFailed');
    },

    /** Accepts the terms. True once that is saved. */
    async accept() {
      if (document.status !== 'ready') return false;
      if (!isOnline) {
        setNotice('offline');
        return false;
      }
      setNotice(null);
      const { branchId, termsAndConditionsId } = document;
      const { error: failure } = await send({ branchId, termsAndConditionsId });
      if (failure) setNotice('saveFailed');
      return !failure;
    },

    retry() {
      if (isOnline) refetch();
      else setNotice('offline');
    },
  };
}
