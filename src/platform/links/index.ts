import Constants from 'expo-constants';
import { Linking, Platform } from 'react-native';
import { elsewhere } from './elsewhere';
import { onAndroid, onIPhone } from './navigation-apps';
import type {
  CanOpenLink,
  GetInitialLink,
  ListNavigationApps,
  OpenAppSettings,
  OpenDeviceSettings,
  OpenLink,
  SubscribeLinks,
} from './types';

export type * from './types';

export const getInitialLink: GetInitialLink = () => Linking.getInitialURL();

export const subscribeLinks: SubscribeLinks = (follow) => {
  const subscription = Linking.addEventListener('url', ({ url }) => follow(url));
  return () => subscription.remove();
};

const onApple = (url: string) =>
  elsewhere(url, {
    directions: (to, on) =>
      `https://maps.apple.com/?daddr=${encodeURIComponent(to)}&dirflg=${on === 'foot' ? 'w' : 'd'}`,
    place: (query) => `https://maps.apple.com/?q=${encodeURIComponent(query)}`,
    store: `itms-apps://apps.apple.com/app/id${Constants.expoConfig?.extra?.iosAppId ?? ''}`,
  }) ?? url;

const address = (url: string) => (Platform.OS === 'ios' ? onApple(url) : url);

export const canOpenLink: CanOpenLink = (url) => Linking.canOpenURL(address(url));

export const openLink: OpenLink = async (url) => {
  await Linking.openURL(address(url));
};

export const listNavigationApps: ListNavigationApps = () => (Platform.OS === 'ios' ? onIPhone : onAndroid);

export const openAppSettings: OpenAppSettings = () => Linking.openSettings();

export const openDeviceSettings: OpenDeviceSettings = () =>
  Platform.OS === 'android' ? Linking.sendIntent('android.settings.SETTINGS') : Linking.openSettings();
