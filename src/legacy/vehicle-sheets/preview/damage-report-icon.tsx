import { StyleSheet, TouchableOpacity } from 'react-native';
import type { TenantSettings } from '#/backend/settings/default-settings';
import { Icon } from '#/components/icon-font';
import { ink } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { getColorFromSettings } from '#/foundation/colors';
import { strings } from '#/foundation/texts/translations';

interface DamageReportIconProps {
  settings: TenantSettings;
  handleDamageReport(): void;
}

/** The sign beside the vehicle's name that something about it is broken. */
export const DamageReportIcon = ({ settings, handleDamageReport }: DamageReportIconProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    accessibilityLabel={strings('VehicleSheets.damageReporting')}
    onPress={handleDamageReport}
    style={styles.icon}
  >
    <Icon
      name="critical"
      size={24}
      color={getColorFromSettings(settings, Colors.colors, 'sharingModal', 'damageReportIcon', ink())}
    />
  </TouchableOpacity>
);

const styles = StyleSheet.create({
  icon: { minWidth: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
});
