import type { Tenant } from './tenant';

/** The names under which answers hold money. Counted minutes are named alike; a longer hold is priced by its minutes. */
const names = /(price|gross|net|tax|fee|rebate|(?<!minutes)value)$|^pricePer|^rate$|^\d+$/i;

/** What an amount in euros, in which the demo town counts, is in the operator's own money. */
export function worthIn({ currency, worthOfEuro }: Tenant) {
  const { maximumFractionDigits: digits = 2 } = new Intl.NumberFormat('en', {
    style: 'currency',
    currency,
  }).resolvedOptions();
  return (euros: number) => Number((euros * worthOfEuro).toFixed(digits));
}

/** Says all the money in an answer in the operator's own. */
export function payIn(tenant: Tenant) {
  const worth = worthIn(tenant);
  return function (this: { monetary?: boolean }, name: string, value: unknown) {
    const isMoney = typeof value === 'number' && names.test(name) && !Array.isArray(this);
    return isMoney && !(name === 'value' && this.monetary === false) ? worth(value) : value;
  };
}
