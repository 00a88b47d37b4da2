import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ScreenProps } from '#/components/forms/form-header';
import { CloseControl, HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';
import { strings, type TextKey } from '#/foundation/translations';
import { ReferralTestID } from './referral';
import { PromotionsTestID } from './screen';

const header =
  (title: TextKey, testID: string) =>
  ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
    headerStyle: Theme(Colors.colors).headerStyleBackground,
    headerTitleAlign: 'center',
    headerTitle: () => <HeaderTitle>{strings(title)}</HeaderTitle>,
    headerLeft: () => null,
    headerRight: () => <CloseControl onPress={() => navigation.goBack()} testID={testID} />,
  });

export const promotionsNavigationOptions = header('Promotions.headerTitle', PromotionsTestID.closeButton);
export const referralNavigationOptions = header('Referral.headerTitle', ReferralTestID.closeButton);
