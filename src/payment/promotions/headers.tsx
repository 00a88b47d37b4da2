import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import type { TextKey } from '#/foundation/texts/translations';
import { ReferralTestID } from './referral';
import { PromotionsTestID } from './screen';

const header =
  (title: TextKey, testID: string) =>
  ({ navigation }: ScreenProps) =>
    screenHeader({ title, close: { onPress: () => navigation.goBack(), testID } });

export const promotionsNavigationOptions = header('Promotions.headerTitle', PromotionsTestID.closeButton);
export const referralNavigationOptions = header('Referral.headerTitle', ReferralTestID.closeButton);
