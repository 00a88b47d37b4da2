import { createElement, type ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { getTextAlign } from '#/foundation/texts/layout-direction';
import { strings, type TextKey } from '#/foundation/texts/translations';

interface TranslatedTextProps {
  translationId: TextKey;
  style?: StyleProp<TextStyle>;
  params?: {
    /** Values for places such as `{{included}}`. */
    values?: Record<string, unknown>;
    /** Views for places such as `<membershipPrice/>`. */
    components?: Record<string, ReactNode>;
  };
}

const PLACE = /<(\w+)\s*\/>/;

/** A text of the translation tables that holds pieces drawn by the app, wherever each language puts them. */
export function TranslatedText({ translationId, style, params = {} }: TranslatedTextProps) {
  const { values, components = {} } = params;
  // Every second part is the name of a place.
  const parts = strings(translationId, values).split(PLACE);
  const pieces = parts.map((part, index) => (index % 2 ? components[part] : part));
  return createElement(Text, { style: [{ textAlign: getTextAlign() }, style] }, ...pieces);
}
