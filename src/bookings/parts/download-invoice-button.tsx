import { type ComponentProps, useState } from 'react';
import { getInvoiceDownloadUrlApi } from '#/backend/endpoints';
import { Button } from '#/components/legacy/app-button';
import { brandInk } from '#/components/legacy/ink';
import { Colors } from '#/design/theming/legacy-palette';
import { bodyOf } from '#/foundation/failure';
import { showErrorAlert } from '#/foundation/failure/error-alert';
import { strings } from '#/foundation/texts/translations';
import { openLink } from '#/platform/links';
import { BookingsTestID } from '../test-ids';

interface DownloadInvoiceButtonProps extends Pick<ComponentProps<typeof Button>, 'buttonStyle' | 'style'> {
  invoiceId?: number | string | null;
}

export function DownloadInvoiceButton({
  invoiceId,
  style,
  buttonStyle = 'SUBTLE',
}: DownloadInvoiceButtonProps) {
  const [inProgress, setInProgress] = useState(false);
  if (!invoiceId) return null;

  const download = async () => {
    setInProgress(true);
    try {
      await openLink(bodyOf(await getInvoiceDownloadUrlApi(invoiceId)));
    } catch (error) {
      showErrorAlert(error);
    } finally {
      setInProgress(false);
    }
  };
  return (
    <Button
      buttonStyle={buttonStyle}
      icon="download"
      iconColor={brandInk(Colors.colors.ACTIVE)}
      text={strings('Bookings.downloadInvoice')}
      inProgress={inProgress}
      onPress={download}
      style={style}
      testID={BookingsTestID.downloadInvoiceButton}
    />
  );
}
