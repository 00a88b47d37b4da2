/*
 * Turns the operator's settings into the rows of the side menu, each with the action that a tap
 * runs. The built-in entries are made first, with their usual positions; the operator's wishes
 * then move and redraw them, the dividers join, and the whole is sorted and filtered. A wish can't
 * show or hide a built-in entry: that hangs on the setting passed for it in builtInEntries.
 */
import { selectCustomer } from '#/backend/auth/selectors';
import type { MenuElement, TenantSettings } from '#/backend/settings/default-settings';
import { createCustomSlidesList } from '#/backend/tutorials';
import { NavigationService, type RouteName } from '#/foundation/navigation';
import type { CustomTutorial } from '#/foundation/records';
import { getState } from '#/foundation/store';
import { strings, type TextKey } from '#/foundation/texts/translations';
import { supportChat } from '#/platform/chat';
import { openLink } from '#/platform/links';
import { type Arrangeable, arrange, inOrder, listOf } from './elements';

export interface MenuEntry extends Arrangeable {
  /**
   * A key and not the text, so that the title is translated when the row is drawn.
   */
  titleKey: TextKey;
  /** Whether this operator has the entry. */
  display: boolean;
  onPress(): void;
}

const DIVIDERS = ['divider-space', 'divider-line'];
/**
 * Stands in only when the operator has given no list at all; an empty list means no dividers. It
 * shares its number 3 with 'packages' and comes right after it, unless the entries are moved.
 */
const usualDivider: MenuElement = { element: 'divider-space', index: 3, height: 30, display: true };

/** The menu as the operator wants it, from top to bottom. Without a tutorial of its own, the app's opens. */
export function menuEntries(
  settings: TenantSettings,
  tutorial?: CustomTutorial,
): (MenuEntry | MenuElement)[] {
  const wishes = listOf(settings.drawer.navigationElements ?? [usualDivider]);
  // Dividers are taken over as they are and may occur many times. Other wishes only adjust the
  // built-in entry of the same name, and one that matches none has no effect.
  const dividers = wishes.filter(({ element }) => DIVIDERS.includes(element));
  const entries = arrange(builtInEntries(settings, tutorial), wishes);
  // The sort is stable and the entries stand first, so at equal numbers an entry comes before a
  // divider. A divider whose display is missing drops out, just like one that is switched off.
  return inOrder([...entries, ...dividers]).filter(({ display }) => display);
}

/**
 * Returns a handler, so that building the menu doesn't navigate yet. The parameters are those from
 * the time of building.
 */
const to = (route: RouteName, params?: object) => () => NavigationService.navigate(route, params);

const outside = (url: string) => () => {
  openLink(url).catch((error) => console.warn('The support could not be reached this way', error));
};

function builtInEntries(settings: TenantSettings, tutorial?: CustomTutorial) {
  const { navigation, wallet, zendesk, 'support.methods': support } = settings;
  // Operators move entries and place dividers by these numbers, so a new entry comes last.
  const entries: MenuEntry[] = [];
  // The offer may be a switch, a number or an address, and only its truthiness counts: an empty
  // phone number hides the entry. The index is the count of entries so far, so 'bookings' gets 0
  // and 'wallet' 1. Hidden entries use up a number too, which keeps the others in place whatever
  // the operator offers.
  const add = (element: string, titleKey: TextKey, iconName: string, offer: unknown, onPress: () => void) => {
    const index = entries.length;
    entries.push({ element, index, titleKey, iconName, display: Boolean(offer), onPress });
  };

  add('bookings', 'Profile.bookings', 'clock', navigation.rides, openBookings);
  add('wallet', 'Profile.wallet', 'wallet', navigation.wallet || navigation.packages, to('Payment'));
  add('ride-passes', 'Profile.ridePass', 'ride-pass', navigation.ridePasses, to('RidePasses'));
  add('packages', 'Profile.packages', 'package', wallet.showPackages, to('Balance'));
  add('promotions', 'Profile.promotions', 'promotion', navigation.promotions, to('Promotions'));
  add('referral', 'Profile.inviteFriends', 'user-plus', navigation.referral, to('Referral'));
  add('faq', 'Profile.helpCenter', 'question', navigation.faq, to('FAQ'));
  // The address is put together even without a phone number, but the entry isn't displayed then,
  // so nobody can tap it.
  add('settings-phone', 'Profile.callSupport', 'phone', support.phone, outside(`tel:${support.phone}`));
  add('tutorial', 'Tutorial.header', 'info', navigation.tutorial, to('Tutorial', ownSlides(tutorial)));
  add('whatsapp', 'Profile.chatSupport', 'whatsapp', support.whatsapp, outside(support.whatsapp));
  add('telegram', 'Profile.chatSupport', 'telegram', support.telegram, outside(support.telegram));
  add('messenger', 'Profile.chatSupport', 'facebook', support.messenger, outside(support.messenger));
  add('settings-email', 'Profile.supportEmail', 'mail', support.email, outside(`mailto:${support.email}`));
  // Needs both the support method and a key, as the chat settings may be missing altogether.
  add('zendesk', 'Profile.zendesk', 'chat', support.zendesk && zendesk?.key, () => openChat(zendesk));
  add('instagram', 'Profile.instagram', 'instagram', support.instagram, outside(`${support.instagram}`));
  return entries;
}

/** Opens the rider's trips: those to come, if there are any, else the past ones. */
const openBookings = () =>
  NavigationService.navigate('Bookings', {
    hasActiveBookings: getState().bookings.getBookings.bookings.length > 0,
  });

/**
 * Without a tutorial the slides, id and view are undefined and the last switch is false. Only a
 * real true sets that switch, not some other truthy value.
 */
const ownSlides = (tutorial?: CustomTutorial) => ({
  customTutorialSlides: tutorial && createCustomSlidesList(listOf(tutorial.slides)),
  customTutorialId: tutorial?.id,
  customTutorialSingleView: tutorial?.singleView,
  customTutorialDoNotShowAgain: tutorial?.doNotShowAgain === true,
});

function openChat(switches: TenantSettings['zendesk']) {
  // Reads the customer at the tap and not when the menu is built, so the chat gets the details as
  // they are now.
  const { firstName = '', lastName = '', email, phone } = selectCustomer(getState());
  supportChat
    .open({
      visitor: { name: `${firstName} ${lastName}`, email, phone },
      botName: strings('Profile.zendeskBotName'),
      dismissTitle: strings('Profile.zendeskDismissButton'),
      showAgentAvailability: Boolean(switches?.showAgentAvailability),
      showChatTranscriptPrompt: Boolean(switches?.showChatTranscriptPrompt),
      showOfflineForm: Boolean(switches?.showOfflineForm),
    })
    .catch((error) => console.warn('The support chat did not open', error));
}
