import { getDeviceInfo } from '#/platform/device';

/** Text that any header or file name can hold: "Zoë's Phone 7" becomes "Zoe_s_Phone_7". */
export function sanitize(value: unknown, { maxLen = 64, fallback = 'unknown' } = {}): string {
  const text = String(value ?? '')
    .normalize('NFKD')
    .replace(/[\u0300-\u036f]|[^\u0020-\u007e]/g, '')
    .replace(/[^A-Za-z0-9._-]+/g, '_')
    .replace(/^_+|_+$/g, '');
  return text.slice(0, maxLen) || fallback;
}

export const getDeviceName = () => sanitize(getDeviceInfo().name);
