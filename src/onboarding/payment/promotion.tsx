import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { selectCustomerInProgress } from '#/backend/auth/selectors';
import { placeholderColor, stylesForm } from '#/components/forms';
import { FormScreen } from '#/components/forms/form-screen';
import { ButtonSubmit, Input, ModalBottom, ModalElements, ProgressBar, Text } from '#/components/legacy';
import { ink } from '#/components/legacy/ink';
import { type ScreenProps, screenHeader } from '#/components/legacy/screen-header';
import { useBackButton } from '#/components/use-back-button';
import { Colors } from '#/design/theming/legacy-palette';
import { useAppNavigation } from '#/foundation/navigation';
import { calculateProgressBar } from '#/foundation/state/sign-up-stages';
import { useAppDispatch, useAppSelector } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { redeemVoucher } from '#/payment/products/vouchers';
import { OnboardingTestID } from '../test-ids';

declare module '#/foundation/navigation' {
  interface RouteParams {
    SignUpPromotion: { payment?: string } | undefined;
  }
}

const SHORTEST_CODE = 3;

/** The screen for a code that stands in for the sign-up fee. */
export function SignUpPromotion() {
  const navigation = useAppNavigation();
  const dispatch = useAppDispatch();
  const stages = useAppSelector(calculateProgressBar);
  const isRedeeming = useAppSelector(({ voucher }) => voucher.redeemVoucher.inProgressRedeem);
  const isLoading = useAppSelector(selectCustomerInProgress);
  const [voucherCode, setVoucherCode] = useState('');
  const [isOpen, setIsOpen] = useState(false);
  const closeModal = () => setIsOpen(false);

  useBackButton(() => navigation.navigate('Map'));
  return (
    <FormScreen
      footer={
        <ButtonSubmit
          text={strings('Profile.applyPromotion')}
          call={() => setIsOpen(true)}
          disabled={voucherCode.length < SHORTEST_CODE}
          buttonCustomContainerStyle={styles.apply}
        />
      }
    >
      <ProgressBar title={strings('Profile.method')} state={2} length={stages} />
      <View style={styles.field}>
        <Input
          value={voucherCode}
          onChange={setVoucherCode}
          placeholder={strings('Profile.promoCode')}
          placeholderTextColor={placeholderColor()}
          style={stylesForm(Colors.colors).inputText}
        />
        <Text style={{ color: ink(Colors.colors.GRAY_700) }}>{strings('Profile.enterPromoCode')}</Text>
      </View>
      <PromotionModal
        isOpen={isOpen}
        closeModal={closeModal}
        buttonOnPress={() =>
          dispatch(
            redeemVoucher({ voucherCode, signUpFee: true, source: 'manual', onSuccessCallback: closeModal }),
          )
        }
        inProgress={isRedeeming || isLoading}
      />
    </FormScreen>
  );
}

interface PromotionModalProps {
  isOpen: boolean;
  closeModal(): void;
  buttonOnPress(): void;
  inProgress: boolean;
}

const PromotionModal = ({ isOpen, closeModal, buttonOnPress, inProgress }: PromotionModalProps) => (
  <ModalBottom
    isOpen={isOpen}
    backButtonClose
    closeModal={closeModal}
    hasButton
    buttonText={strings('Payment.buy')}
    buttonOnPress={buttonOnPress}
    buttonDisabled={inProgress}
    buttonInProgress={inProgress}
  >
    <ModalElements.Header headerText={strings('Profile.signUpPromotionTitle')} />
    <ModalElements.Separator hasLine />
    <ModalElements.Text text={strings('Profile.signUpPromotionText')} />
  </ModalBottom>
);

export const signUpPromotionNavigationOptions = ({ navigation }: ScreenProps) => ({
  ...screenHeader({
    title: 'Login.signUp',
    back: { onPress: () => navigation.goBack(), testID: OnboardingTestID.closeButton },
  }),
  gestureEnabled: false,
});

const styles = StyleSheet.create({
  field: { gap: 8 },
  apply: { marginHorizontal: 30, marginBottom: 24 },
});
