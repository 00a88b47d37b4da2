import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectNavigation } from '#/backend/auth/selectors';
import type { MenuLink, MenuLinkCollection } from '#/backend/settings/default-settings';
import { NavigationService } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { openLink } from '#/platform/links';
import { listOf } from './elements';
import { MenuRow } from './row';
import { reportTap } from './taps';
import { sideMenuCustomLinkTestID } from './test-ids';

function follow({ name, url, openInWebView }: MenuLink, enableUserDataSharing?: boolean) {
  reportTap('custom_link', name);
  if (!url) return;
  if (openInWebView) {
    NavigationService.navigate('WebViewFrame', { url, headerTitle: name, enableUserDataSharing });
  } else {
    openLink(url).catch(() => {});
  }
}

/** Whether a link has a name that can be shown; anything but a text would end the app. */
const hasName = <Item extends { name?: unknown }>(item: Item): item is Item & { name: string } =>
  typeof item.name === 'string' && item.name !== '';

/** The operator's own pages. Only these may learn who the rider is, not those in collections. */
export const CustomLinks = () =>
  listOf(useAppSelector(selectNavigation).custom_links).map(
    (link, position) =>
      hasName(link) &&
      link.url &&
      link.active && (
        <MenuRow
          // biome-ignore lint/suspicious/noArrayIndexKey: names and addresses may come twice
          key={position}
          title={link.name}
          icon={link.icon}
          onPress={() => follow(link, link.enableUserDataSharing)}
          testID={sideMenuCustomLinkTestID(position)}
        />
      ),
  );

/** Links under a heading that unfolds, one heading at a time. */
export function LinkCollections() {
  const [openPosition, setOpenPosition] = useState<number>();
  const collections = listOf(useAppSelector(selectNavigation).custom_link_collections);
  return collections.map((collection, position) => {
    if (!hasName(collection) || !collection.active) return null;
    const isOpen = position === openPosition;
    const toggle = () => {
      reportTap('link_collection', collection.name);
      setOpenPosition(isOpen ? undefined : position);
    };
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: names may come twice
      <View key={position}>
        <MenuRow
          title={collection.name}
          icon={collection.icon}
          rightIcon={isOpen ? 'up-arrow' : 'down-arrow'}
          onPress={toggle}
        />
        {isOpen && <CollectionLinks collection={collection} />}
      </View>
    );
  });
}

const CollectionLinks = ({ collection }: { collection: MenuLinkCollection }) => (
  <View style={styles.links}>
    {listOf(collection.links).map(
      (link, position) =>
        hasName(link) &&
        link.active && (
          // biome-ignore lint/suspicious/noArrayIndexKey: as above
          <MenuRow key={position} title={link.name} onPress={() => follow(link)} />
        ),
    )}
  </View>
);

const styles = StyleSheet.create({ links: { marginStart: 38 } });
