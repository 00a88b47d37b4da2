export const TENANT_CODE_LENGTH = 4;

export const isCompleteTenantCode = (code: string) =>
  /^[0-9]+$/.test(code) && code.length === TENANT_CODE_LENGTH;

/**
 * Whether the code is that of an operator at work. Those that are still being set up have codes that begin
 * with "11".
 */
export const isProductionTenantCode = (code: string) => !code.startsWith('11');
