import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';
import { SECOND } from '../engine/clock';
import { refuse } from '../engine/http';
import { kept } from '../engine/kept';
import { secrets } from '../secrets';
import type { Tenant } from '../tenants/tenant';
import type { Rider } from './riders';

interface Claims {
  sub: number;
  tenant: string;
  use: 'access' | 'refresh' | 'page';
  jti: string;
  /** When the token was issued, in seconds since 1970. */
  iat: number;
  exp: number;
}

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (text: string) => createHmac('sha256', secrets.tokens).update(text).digest();

function issue(tenant: Tenant, rider: Rider, use: Claims['use'], seconds: number) {
  const iat = Math.floor(tenant.clock.now() / 1000);
  const claims: Claims = {
    sub: rider.id,
    tenant: tenant.uuid,
    use,
    jti: randomUUID(),
    iat,
    exp: iat + seconds,
  };
  const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
  return `${text}.${sign(text).toString('base64url')}`;
}

export const issueTokens = (tenant: Tenant, rider: Rider) => ({
  accessToken: issue(tenant, rider, 'access', tenant.rules.accessTokenSeconds),
  refreshToken: issue(tenant, rider, 'refresh', tenant.rules.refreshTokenSeconds),
});

/** Makes a token for web pages that the app opens: it tells who the rider is and opens nothing else. */
export const issuePageToken = (tenant: Tenant, rider: Rider) => issue(tenant, rider, 'page', 10 * 60);

export const readPageToken = (tenant: Tenant, token: string) => read(tenant, token, 'page')?.sub ?? null;

/** Refresh tokens that were used, with the time of that. */
const spentTokens = kept((_tenant: Tenant) => new Map<string, number>());

function read(tenant: Tenant, token: string, use: Claims['use']): Claims | null {
  const [header, payload, signature] = token.split('.');
  if (!header || !payload || !signature) return null;
  const expected = sign(`${header}.${payload}`);
  const given = Buffer.from(signature, 'base64url');
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null;
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as Claims;
  const valid = claims.use === use && claims.tenant === tenant.uuid && claims.exp * 1000 > tenant.clock.now();
  return valid ? claims : null;
}

export function readAccessToken(tenant: Tenant, token: string): number {
  const claims = read(tenant, token, 'access');
  return claims?.sub ?? refuse(401, 'JWT002', 'Please sign in again.', 'Access token invalid or expired');
}

/**
 * Uses up a refresh token and gives its rider's id. The same token a second time is somebody else's or a
 * fault of the app.
 */
export function spendRefreshToken(tenant: Tenant, token: unknown): number {
  const claims = typeof token === 'string' ? read(tenant, token, 'refresh') : null;
  if (!claims) return refuse(401, 'AUTH301', 'Please sign in again.', 'Refresh token invalid or expired');
  const now = tenant.clock.now();
  const spentAt = spentTokens(tenant).get(claims.jti);
  if (spentAt === undefined) spentTokens(tenant).set(claims.jti, now);
  else if (now - spentAt >= tenant.rules.refreshGraceSeconds * SECOND) {
    return refuse(401, 'AUTH302', 'Please sign in again.', 'Refresh token already used');
  }
  return claims.sub;
}
