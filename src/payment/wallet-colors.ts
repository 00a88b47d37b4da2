import { checkIfValueIsHexColor } from '#/foundation/colors';
import type { WALLET_CUSTOM_COLORS_KEYS } from '#/foundation/constants';

/** The operator's colours for parts of the wallet, by their keys. */
export type WalletColors = { [Key in keyof typeof WALLET_CUSTOM_COLORS_KEYS]?: unknown };

export const walletColor = (colors: WalletColors, key: keyof WalletColors, fallback: string) =>
  checkIfValueIsHexColor(colors[key]) || fallback;
