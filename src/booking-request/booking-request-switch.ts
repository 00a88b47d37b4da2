import { getAppSettingsApi, type StationSetting } from '#/backend/endpoints';
import { baseApi } from '#/backend/queries';
import { captureException } from '#/foundation/crash-reports';
import { toFailure } from '#/foundation/failure';

const KEY = 'booking.shared';
/** Seconds in which all who ask share an answer. */
const SHARED = 60;

/** Whether the station takes requests. What it says for itself counts, also when it says no. */
function isEnabledAt(branchId: number, settings: unknown) {
  const entries = (Array.isArray(settings) ? (settings as StationSetting[]) : []).filter(
    ({ key }) => key === KEY,
  );
  const entry =
    entries.find(({ branchIds }) => branchIds?.includes(branchId)) ??
    entries.find(({ branchIds }) => !branchIds?.length);
  return (entry?.value as { request?: { enabled?: boolean } } | undefined)?.request?.enabled === true;
}

const { useIsBookingRequestEnabledQuery } = baseApi.injectEndpoints({
  endpoints: (build) => ({
    isBookingRequestEnabled: build.query<boolean, number>({
      async queryFn(branchId) {
        try {
          const { data } = await getAppSettingsApi({ branchIds: branchId, keys: [KEY] });
          return { data: isEnabledAt(branchId, data) };
        } catch (error) {
          captureException(error, '[useBookingRequestEnabled] Failed to fetch booking.shared setting', {
            title: 'BookingSettingFetchError',
            fingerprint: ['booking-setting-fetch'],
          });
          return { error: toFailure(error) };
        }
      },
    }),
  }),
});

/** Whether riders may ask this station for a booking when it has no vehicle free. */
export function useBookingRequestEnabled(branchId: number) {
  const isStation = typeof branchId === 'number' && !Number.isNaN(branchId);
  const answer = useIsBookingRequestEnabledQuery(branchId, {
    skip: !isStation,
    refetchOnMountOrArgChange: SHARED,
  });
  return {
    enabled: isStation && answer.currentData === true,
    isLoading: answer.isFetching,
    isError: answer.isError,
    refetch: () => {
      if (isStation) void answer.refetch();
    },
  };
}
