import { createContext, createElement, type PropsWithChildren, useContext } from 'react';

/** Texts that the design system says by itself, in the rider's language. */
export interface KitTexts {
  errorText?: string;
  loadFailed?: string;
  photos?: string;
  photoFailed?: string;
  tryAgain?: string;
  emptyList?: string;
  loading?: string;
  readMore?: string;
  readLess?: string;
  toastError?: string;
  toastSuccess?: string;
  toastInfo?: string;
  toastDismiss?: string;
}

const KitTextsContext = createContext<KitTexts>({});

export const TranslationsProvider = ({
  translations,
  children,
}: PropsWithChildren<{ translations: KitTexts }>) =>
  createElement(KitTextsContext, { value: translations }, children);

export const useTranslations = () => useContext(KitTextsContext);
