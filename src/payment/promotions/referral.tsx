import { StyleSheet, View } from 'react-native';
import { selectCustomer, selectMainSettings } from '#/backend/auth/selectors';
import { Icon } from '#/components/icon-font';
import { ButtonIconRight, ScreenSafeArea, Text, Title } from '#/components/legacy';
import { buttonInk, ink } from '#/components/legacy/ink';
import { styles as paymentStyles } from '#/components/legacy/payment-styles';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { captureException } from '#/foundation/crash-reports';
import { useAppNavigation } from '#/foundation/navigation';
import { useAppSelector } from '#/foundation/store';
import { createTestIDFactory } from '#/foundation/test-ids';
import { strings } from '#/foundation/texts/translations';
import { share } from '#/platform/share';

export const ReferralTestID = createTestIDFactory('referral', {
  screen: 'screen',
  closeButton: 'close-button',
  shareButton: 'share-button',
});

/** The screen for inviting friends: both riders get something for it. */
export function ReferralComponent() {
  const navigation = useAppNavigation();
  const { referralCode } = useAppSelector(selectCustomer);
  const { name, websiteReferral } = useAppSelector(selectMainSettings);
  useBackButton(() => navigation.navigate('Map'));

  const invite = () =>
    share({
      title: `${strings('Referral.join')} ${name}`,
      message: [
        strings('Referral.useCode'),
        referralCode,
        strings('Referral.andGet'),
        strings('Referral.credit'),
      ].join(''),
      url: websiteReferral,
      subject: strings('Referral.follow'),
    }).catch((error) =>
      captureException(error, '[Referral] share sheet failed', {
        title: 'ReferralShareError',
        fingerprint: ['referral-share'],
      }),
    );

  const { GRAY_400, PRIMARY } = Colors.colors;
  return (
    <ScreenSafeArea style={paymentStyles(Colors.colors).payment} testID={ReferralTestID.screen}>
      <View style={styles.picture}>
        <Icon name="user-plus" size={90} color={ink(GRAY_400)} />
      </View>
      <View style={styles.part}>
        <Text style={[styles.text, { color: ink() }]}>{strings('Referral.shareCode')}</Text>
      </View>
      <View style={styles.part}>
        {referralCode ? (
          <>
            <Title style={[styles.title, { color: ink() }]}>{strings('Referral.inviteCode')}</Title>
            <ButtonIconRight
              colors={Colors.colors}
              title={referralCode}
              onPress={invite}
              containerStyles={{ backgroundColor: PRIMARY }}
              testID={ReferralTestID.shareButton}
            >
              <Icon name="share" size={20} color={buttonInk(PRIMARY)} />
            </ButtonIconRight>
          </>
        ) : null}
      </View>
    </ScreenSafeArea>
  );
}

const styles = StyleSheet.create({
  picture: { flex: 3, alignItems: 'center', justifyContent: 'center' },
  part: { flex: 2, paddingHorizontal: 25 },
  text: { fontSize: 16, lineHeight: 24, textAlign: 'center' },
  title: { fontSize: 18, fontWeight: '700', textAlign: 'center', marginBottom: 16 },
});
