import { checkPermission } from './index';

const mockAnswers = {
  'an iPhone with the precise position': { ios: { scope: 'whenInUse', accuracy: 'full' } },
  'an iPhone with a rough one': { ios: { scope: 'whenInUse', accuracy: 'reduced' } },
  'an Android phone with a rough one': { android: { accuracy: 'coarse' } },
};
let mockPhone: keyof typeof mockAnswers;

jest.mock('expo-location', () => ({
  getForegroundPermissionsAsync: async () => ({
    granted: true,
    canAskAgain: true,
    status: 'granted',
    ...mockAnswers[mockPhone],
  }),
}));
jest.mock('../storage', () => ({ storage: { getItem: async () => null } }));
jest.mock('expo-calendar', () => ({}));
jest.mock('expo-camera', () => ({}));
jest.mock('expo-image-picker', () => ({}));
jest.mock('react-native-onesignal', () => ({}));

test.each([
  ['an iPhone with the precise position', 'granted'],
  ['an iPhone with a rough one', 'blocked'],
  ['an Android phone with a rough one', 'denied'],
] as const)('the location on %s is %s', async (phone, state) => {
  mockPhone = phone;
  expect(await checkPermission('location')).toBe(state);
});
