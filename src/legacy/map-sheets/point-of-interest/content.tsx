/*
 * Draws the body of a place's sheet: a summary, a scrolling row of action buttons, photos and a
 * framed list of details. What appears depends on the one place passed in, and a part whose data
 * is missing is left out. Buttons and rows get their handlers from the same hook and differ in the
 * source that goes to analytics. Opening a photo or a section is tracked from here too.
 */
import { View } from 'react-native';
import { ScrollView } from 'react-native-gesture-handler';
import { Button, Icon, ReadMore, StyleSheet, Text, useStyles } from '#/design';
import { useAnalytics } from '#/foundation/analytics';
import { AnalyticsEvent } from '#/foundation/analytics/events';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { strings } from '#/foundation/texts/translations';
import { isValidUrl } from '#/foundation/urls';
import { usePoiActions } from './actions';
import { InfoGroup, InfoRow, InfoRowWithBody } from './info-rows';
import { getPoiOpeningStatus } from './opening';
import { PointOfInterestOpeningHoursRow, PointOfInterestOpeningStatusLine } from './opening-hours';
import { Photos } from './photos';
import {
  getPoiCategoryName,
  getPoiDescription,
  getPoiWebsiteLabel,
  type Place,
  PointOfInterestTestID,
} from './place';

/** The photos of the place itself, else that of its category. */
function listPhotos({ images, category }: Place) {
  // An empty list has a length of 0 and falls through to the category's photo.
  if (images?.detailImages?.length) return images.detailImages;
  // A category has at most one photo, so the result is a list of one or none. A missing or invalid
  // address gives an empty list, which hides the carousel.
  const photo = category?.images?.detailsImage?.url;
  return photo && isValidUrl(photo) ? [photo] : [];
}

export function PointOfInterestContent({ data }: { data: Place }) {
  const styles = useStyles(sheet);
  const { track } = useAnalytics();
  const { id: poiId, address, phoneNumber, openingInformation } = data;
  const entries = openingInformation?.openingTimeEntries;
  // Undefined for a place without hours or one that never closes, which leaves out both the status
  // line and the hours row. It is worked out while rendering, so the status moves on with the next
  // render.
  const opening = getPoiOpeningStatus(entries);
  const categoryName = getPoiCategoryName(data);
  const description = getPoiDescription(data);
  const photos = listPhotos(data);
  const actionOf = usePoiActions(data);
  const websiteLabel = getPoiWebsiteLabel(data);
  // The action names double as React keys and as the start of the test ids: directions leads to
  // directionsButton. A new action needs an id named in the same way.
  const buttons = (
    [
      ['directions', 'DirectionLine', strings('PointsOfInterest.directions')],
      ['website', 'ExternalLink', websiteLabel],
      ['phone', 'Phone', strings('PointsOfInterest.phone')],
    ] as const
  ).flatMap(([action, icon, title]) => {
    // An empty list makes flatMap drop an action that isn't possible, so a place with only a phone
    // number gets one button.
    const onPress = actionOf(action, 'action_button');
    return onPress ? { action, icon, title, onPress } : [];
  });

  // Undefined where the action isn't possible: the address row then stays without an arrow and
  // can't be tapped, while the website row goes altogether.
  const openDirections = actionOf('directions', 'info_row');
  const openWebsite = actionOf('website', 'info_row');
  const trackSection = (section: string) => track(AnalyticsEvent.PoiSectionExpanded, { poiId, section });
  // Points the way that reading goes, hence the turn for right-to-left layouts. The rows share
  // this one element.
  const arrow = <Icon name={isRtlSet() ? 'CaretLeft' : 'CaretRight'} size="5" color="icon.soft" />;
  return (
    <View style={styles.content}>
      {(categoryName || opening) && (
        <View style={styles.summary}>
          {categoryName ? (
            <Text variant="paragraph.small" color="text.sub" testID={PointOfInterestTestID.categoryText}>
              {categoryName}
            </Text>
          ) : null}
          {opening && <PointOfInterestOpeningStatusLine status={opening} />}
        </View>
      )}
      {buttons.length > 0 && (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.actions}
          contentContainerStyle={styles.buttons}
        >
          {buttons.map(({ action, icon, title, onPress }) => (
            <Button
              key={action}
              title={title}
              variant="secondary"
              size="xSmall"
              fullWidth={false}
              renderLeftElement={({ textColor }) => <Icon name={icon} size="4" color={textColor} />}
              onPress={onPress}
              testID={PointOfInterestTestID[`${action}Button`]}
            />
          ))}
        </ScrollView>
      )}
      {photos.length > 0 && (
        <Photos
          photos={photos}
          onOpen={(photoIndex) =>
            track(AnalyticsEvent.PoiPhotosOpened, { poiId, photoIndex, photoCount: photos.length })
          }
        />
      )}
      <InfoGroup>
        {address ? (
          <InfoRow
            icon="MapPin"
            title={address}
            trailing={openDirections && arrow}
            onPress={openDirections}
            testID={PointOfInterestTestID.addressRow}
          />
        ) : null}
        {opening && (
          <PointOfInterestOpeningHoursRow
            status={opening}
            entries={entries}
            onExpand={() => trackSection('opening_hours')}
          />
        )}
        {openWebsite && (
          <InfoRow
            icon="ExternalLink"
            title={websiteLabel}
            trailing={arrow}
            onPress={openWebsite}
            testID={PointOfInterestTestID.websiteRow}
          />
        )}
        {phoneNumber ? (
          <InfoRow
            icon="Phone"
            title={phoneNumber}
            trailing={arrow}
            onPress={actionOf('phone', 'info_row')}
            testID={PointOfInterestTestID.phoneRow}
          />
        ) : null}
        {description && (
          <InfoRowWithBody
            icon="Info"
            title={strings('PointsOfInterest.moreInfo')}
            testID={PointOfInterestTestID.moreInfoRow}
          >
            <ReadMore
              variant="paragraph.small"
              color="text.sub"
              readMoreLabel={strings('PointsOfInterest.showMore')}
              readLessLabel={strings('PointsOfInterest.showLess')}
              onChange={(isExpanded) => isExpanded && trackSection('more_info')}
              testID={PointOfInterestTestID.descriptionText}
            >
              {description}
            </ReadMore>
          </InfoRowWithBody>
        )}
      </InfoGroup>
    </View>
  );
}

/**
 * The negative margin undoes the content's padding, and the buttons' own padding puts it back
 * inside the scroll view. The first button thus lines up with the rest, yet can scroll to the very
 * edge. The three values must stay equal.
 */
const sheet = StyleSheet.create(({ spacing }) => ({
  content: { gap: spacing['4'], padding: spacing['4'], paddingTop: 0 },
  summary: { gap: spacing['1'] },
  /** The row of buttons is as wide as the sheet, so that nothing is cut off at the margin. */
  actions: { marginHorizontal: -spacing['4'] },
  buttons: { gap: spacing['2'], paddingHorizontal: spacing['4'] },
}));
