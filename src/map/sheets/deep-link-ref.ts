import { useCallback } from 'react';
import { useAppNavigation, useRoute } from '#/foundation/navigation';

/** Who led the rider here by a link. A rental that starts from it names them, until the sheet forgets them. */
export function useDeepLinkRef() {
  const navigation = useAppNavigation();
  const params = useRoute('Map').params;
  const deepLinkRef = params?.ref ?? null;
  const clearDeepLinkRef = useCallback(() => {
    if (deepLinkRef !== null) navigation.setParams({ ref: null });
  }, [navigation, deepLinkRef]);
  return { deepLinkRef, clearDeepLinkRef };
}
