import { Settings, useSettings } from '#/components/settings';
import { IconButton } from '#/design';
import { captureException } from '#/foundation/crash-reports';
import { strings } from '#/foundation/texts/translations';
import { openLink } from '#/platform/links';

/** A call to the operator, for riders who stand before a damaged vehicle and don't know whether to take it. */
export function ButtonSupportPhone() {
  const phone = useSettings().getSetting(Settings.SUPPORT_METHODS, (setting) => setting.phone);
  if (!phone) return null;
  return (
    <IconButton
      icon="Phone"
      variant="secondary"
      size="large"
      accessibilityLabel={strings('Profile.callSupport')}
      onPress={() =>
        openLink(`tel:${phone}`).catch((error) => captureException(error, strings('Profile.phoneError')))
      }
    />
  );
}
