/*
 * Describes the data that a place's sheet works with and picks the texts shown for it. Text keys
 * are tried in order of preference, and what remains when none of them has a text depends on the
 * getter: a plain field, a general key or nothing. The test ids and the check for links into the
 * app are shared from here as well.
 */
import type { OpeningTimeEntry } from '#/bookings/opening-hours';
import type { PointCategory, PointOfInterest } from '#/foundation/records';
import { createTestIDFactory } from '#/foundation/test-ids';
import { checkIsValidDescriptionKey } from '#/foundation/texts/text';
import { operatorStrings } from '#/foundation/texts/translations';

export const PointOfInterestTestID = createTestIDFactory('bottom-sheet-point-of-interest', {
  handle: 'handle',
  contentScrollView: 'content-scroll-view',
  skeleton: 'skeleton',
  titleText: 'title-text',
  closeButton: 'close-button',
  categoryText: 'category-text',
  openingStatusText: 'opening-status-text',
  directionsButton: 'directions-button',
  phoneButton: 'phone-button',
  websiteButton: 'website-button',
  photosCarousel: 'photos-carousel',
  photoViewer: 'photo-viewer',
  moreInfoRow: 'more-info-row',
  descriptionText: 'description-text',
  addressRow: 'address-row',
  openingHoursRow: 'opening-hours-row',
  websiteRow: 'website-row',
  phoneRow: 'phone-row',
});

type Key = string | null;

/** A place with what only its sheet reads. The operator names and describes it by keys of its own texts. */
export interface Place extends PointOfInterest {
  translationKeys?: { name?: Key; description?: Key; urlLabel?: Key } | null;
  category?: PointCategory & {
    images?: { detailsImage?: { url?: string } };
    defaultTranslationKeys?: { name?: Key; description?: Key };
  };
  categoryName?: string;
  address?: string;
  phoneNumber?: string | null;
  url?: string | null;
  openingInformation?: { openingTimeEntries?: OpeningTimeEntry[] };
}

/** The first of the keys that the operator has written a text for. */
const firstText = (...keys: (Key | undefined)[]) => {
  // The search stops at the first key that passes, so the order of the arguments is the order of
  // preference.
  const key = keys.find(checkIsValidDescriptionKey);
  return key ? operatorStrings(key) : undefined;
};

/**
 * Without a usable key the title falls back to the record's own name field.
 */
export const getPoiName = ({ translationKeys, name }: Place) => firstText(translationKeys?.name) ?? name;
export const getPoiCategoryName = ({ category, categoryName }: Place) =>
  firstText(category?.defaultTranslationKeys?.name) ?? categoryName;
/**
 * The place's own description wins over that of its category. No plain field stands behind them,
 * so the answer can be undefined, and the content then leaves out the row.
 */
export const getPoiDescription = ({ translationKeys, category }: Place) =>
  firstText(translationKeys?.description, category?.defaultTranslationKeys?.description);
/**
 * The general key comes last and is expected to have a text. The cast relies on that, since
 * without one the answer would be undefined here too.
 */
export const getPoiWebsiteLabel = ({ translationKeys }: Place) =>
  firstText(translationKeys?.urlLabel, 'PointsOfInterest.website') as string;

/** Whether an address leads to a screen of this app. */
export const isAppDeepLink = (url?: string, deepLinkUrl?: string) =>
  Boolean(url && deepLinkUrl && url.startsWith(deepLinkUrl));
