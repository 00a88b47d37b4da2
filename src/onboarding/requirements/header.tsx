import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ScreenProps } from '#/components/forms/form-header';
import { BackControl, HeaderTitle } from '#/components/legacy/header';
import { Theme } from '#/components/legacy/header-theme';
import { Colors } from '#/design/theming/legacy-palette';
import { strings } from '#/foundation/translations';
import { RentalRequirementsTestID } from './test-ids';

export const statusScreenNavigationOptions = ({ navigation }: ScreenProps): NativeStackNavigationOptions => ({
  headerStyle: Theme(Colors.colors).headerStyleBackground,
  headerTitleAlign: 'center',
  headerTitle: () => <HeaderTitle>{strings('Status.screenTitle')}</HeaderTitle>,
  headerLeft: () => (
    <BackControl onPress={() => navigation.goBack()} testID={RentalRequirementsTestID.backButton} />
  ),
});
