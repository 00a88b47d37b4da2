import { useEffect, useState } from 'react';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { PageView } from '#/components/page-view';
import { TENANT_BASIC_INFO } from '#/foundation/constants';
import { profileConfig } from '#/foundation/device/env';
import { getState } from '#/foundation/store';
import { storage } from '#/platform/storage';
import { createBusinessManagementUrl } from './portal-address';

/** The name under which the portal's pages look for the rider's session. */
const SESSION = 'riderSession';

interface Portal {
  url: string;
  session: Record<string, unknown>;
}

async function openPortal(): Promise<Portal> {
  const { accessToken, expires, refreshToken, expiresRefresh } = getState().credentials;
  const { uuid } = JSON.parse((await storage.getItem(TENANT_BASIC_INFO)) ?? '{}');
  if (!uuid) throw new Error('The operator is unknown');
  return {
    url: createBusinessManagementUrl(uuid, Boolean(profileConfig.production)),
    session: {
      accessToken,
      accessTokenExpireDate: expires,
      refreshToken,
      refreshTokenExpireDate: expiresRefresh,
    },
  };
}

/** The origin of an address. A portal that is served by the page that runs the app has none in its addresses. */
const originOf = (url: string) => /^\w+:\/\/[^/?#]+/.exec(url)?.[0] ?? '/';

/** The portal on which owners run their company's account. Only its own pages learn who the rider is. */
export function BusinessManagement() {
  const [portal, setPortal] = useState<Portal>();
  useEffect(() => {
    openPortal().then(setPortal, (error) => console.warn('Error setting business management data:', error));
  }, []);
  return (
    <PageView
      url={portal?.url}
      handOver={portal && { name: SESSION, value: portal.session, origin: originOf(portal.url) }}
    />
  );
}

export const businessManagementNavigationOptions = ({ navigation }: ScreenProps) =>
  screenHeader({ title: 'BusinessAccount.headerTitle', close: { onPress: () => navigation.goBack() } });
