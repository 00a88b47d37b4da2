import { kept } from './kept';
import type { Rider } from './riders';

export interface Invoice {
  invoiceId: number;
  title: string;
  createdAt: string;
  price: { grossPrice: number; currency: string };
  retryable: boolean;
  paid: boolean;
}

export const invoicesOf = kept((_rider: Rider): Invoice[] => []);
export const unpaidInvoicesOf = (rider: Rider) => invoicesOf(rider).filter(({ paid }) => !paid);
