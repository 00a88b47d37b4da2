/*
 * Turns an operator's slides, or the built-in ones if that list is missing or empty, into one
 * shape for drawing. Title and description are looked up separately, so one slide can mix a
 * translation with the operator's own text.
 */
import type { ImageSourcePropType } from 'react-native';
import type { TutorialSlide } from '#/backend/tutorials';
import { Images } from '#/design/images';
import { checkIsValidDescriptionKey } from '#/foundation/texts/text';
import { strings } from '#/foundation/texts/translations';

export interface Slide {
  title: string;
  description: string;
  image?: ImageSourcePropType;
}

/**
 * Each name serves three lookups: 'slide01' gives Tutorial.slide01, Tutorial.slide01Description
 * and Images.slide01.
 */
const builtIn = ['slide01', 'slide02', 'slide03', 'slide04'] as const;

/** What the operator's tutorial says in the rider's language, or the app's own introduction without one. */
export const slidesOf = (custom?: TutorialSlide[]): Slide[] =>
  custom?.length
    ? custom.map(({ title, text, image, translationKeys }) => ({
        title: translated(translationKeys?.title, title),
        description: translated(translationKeys?.description, text),
        image: image || undefined,
      }))
    : builtIn.map((name) => ({
        title: strings(`Tutorial.${name}`),
        description: strings(`Tutorial.${name}Description`),
        image: Images[name],
      }));

/**
 * A missing or unknown key leaves the given text as it is.
 */
const translated = (key: string | undefined, text: string) =>
  checkIsValidDescriptionKey(key) ? strings(key) : text;
