/*
 * Turns a failed vehicle request into a title, an optional explanation and one button. The
 * failure's code picks the texts, and it also picks the button: a refusal because of the terms is
 * dispatched to the store so that the rider can accept them, and other errors offer a reload
 * through the caller's function.
 */
import { BottomSheetTitle } from '#/components/bottom-sheet';
import { Button, Container, StyleSheet, Text, useStyles } from '#/design';
import { RATE_LIMITED_ERROR_CODE } from '#/foundation/constants';
import { isFailure } from '#/foundation/failure';
import { termsRefused } from '#/foundation/state/terms-refusal';
import { useAppDispatch } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { isTermsRefusalCode } from '#/onboarding/terms/rules';

/**
 * An unknown or missing code gets the general title and no description, which leaves room for the
 * caller to fill one in.
 */
export function getErrorDetails(errorCode?: string): { title: string; description?: string } {
  switch (errorCode) {
    case 'U601':
      return {
        title: strings('VehicleSheets.terms.notAcceptedTitle'),
        description: strings('VehicleSheets.terms.notAcceptedDescription'),
      };
    case 'U602':
      return {
        title: strings('VehicleSheets.terms.notAcceptedUpdatedTitle'),
        description: strings('VehicleSheets.terms.notAcceptedUpdatedDescription'),
      };
    case RATE_LIMITED_ERROR_CODE:
      return { title: strings('Map.error'), description: strings('Alert.ridersEnjoyingService') };
    default:
      return { title: strings('Map.error') };
  }
}

interface Props {
  error: unknown;
  vehicleId?: number;
  onRetry(): void;
}

/** Why the vehicle can't be shown, and what the rider can do about it. */
export function VehiclePreviewSheetError({ error, vehicleId, onRetry }: Props) {
  const styles = useStyles(sheet);
  const dispatch = useAppDispatch();
  // An error that isn't a known failure gives an empty code and no message, and so ends with the
  // general title and the reload button.
  const { errorCode = '', userMessage } = isFailure(error) ? error.data : {};
  // The failure's own message steps in only where the code has no description: U602 keeps its
  // fixed text, while an unlisted code shows the message.
  const { title, description = userMessage } = getErrorDetails(errorCode);
  // Without a vehicle id the refusal is sent with no locator.
  const accept = () => dispatch(termsRefused({ errorCode, locator: vehicleId ? { vehicleId } : undefined }));
  return (
    <Container center spacing="4" style={styles.container}>
      <BottomSheetTitle variant="title.h5" textAlign="center">
        {title}
      </BottomSheetTitle>
      {description ? (
        <Text variant="label.medium" color="text.soft" textAlign="center">
          {description}
        </Text>
      ) : null}
      {isTermsRefusalCode(errorCode) ? (
        <Button size="small" title={strings('VehicleSheets.terms.accept')} onPress={accept} />
      ) : (
        <Button size="small" variant="outline" title={strings('Alert.reload')} onPress={onRetry} />
      )}
    </Container>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({ container: { paddingTop: spacing.md } }));
