import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Banner, Button, Icon, PressableWithScale, Spinner, StyleSheet, Text, useStyles } from '#/design';
import { strings } from '#/foundation/texts/translations';
import { Header } from '../header';
import { TermsAcceptanceTestID } from '../test-ids';
import type { TermsDocument } from './document';
import type { TermsNotice } from './use-terms-acceptance';

interface TermsAcceptanceContentProps {
  document: TermsDocument;
  summary?: string;
  notice: TermsNotice;
  acceptLabel: string;
  isAccepting: boolean;
  isBusy: boolean;
  onOpenDocument(): void;
  onDismissNotice(): void;
  onRetry(): void;
  onAccept(): void;
  /** Puts the terms off. Absent where the rider has to decide now. */
  onLater?(): void;
}

const noticeTexts = {
  offline: 'TermsAcceptance.offline',
  openFailed: 'TermsAcceptance.openFailed',
  saveFailed: 'TermsAcceptance.saveFailed',
} as const;

export function TermsAcceptanceContent({
  document,
  summary,
  notice,
  acceptLabel,
  isAccepting,
  isBusy,
  onOpenDocument,
  onDismissNotice,
  onRetry,
  onAccept,
  onLater,
}: TermsAcceptanceContentProps) {
  const { top } = useSafeAreaInsets();
  const styles = useStyles(sheet);
  const { status } = document;
  const isReady = status === 'ready';
  return (
    <View style={styles.screen} testID={TermsAcceptanceTestID.screen}>
      <Header title={strings('TermsAcceptance.title')} headerLeft={() => null} headerStatusBarHeight={top} />
      <View style={styles.line} />
      {summary ? (
        <>
          <Text variant="paragraph.small" color="text.sub" style={styles.summary}>
            {summary}
          </Text>
          <View style={styles.line} />
        </>
      ) : null}
      <ScrollView style={styles.middle} contentContainerStyle={styles.content}>
        <TermsDocumentRow
          title={(isReady && document.title) || strings('TermsAcceptance.title')}
          isLoading={status === 'loading'}
          disabled={!isReady}
          onPress={onOpenDocument}
        />
        {status === 'unavailable' && (
          <Banner backgroundColor="state.warning.lighter" contentColor="state.warning.dark">
            <Banner.Icon name="Info" color="state.warning.base" />
            <Banner.Content>
              <Banner.Description>{strings('TermsAcceptance.documentUnavailable')}</Banner.Description>
            </Banner.Content>
          </Banner>
        )}
        {status === 'failed' && (
          <Banner backgroundColor="state.error.lighter" contentColor="state.error.dark">
            <Banner.Icon name="AlertFill" color="state.error.base" />
            <Banner.Content>
              <Banner.Description>{strings('TermsAcceptance.loadFailed')}</Banner.Description>
            </Banner.Content>
            <Banner.Action label={strings('TermsAcceptance.tryAgain')} onPress={onRetry} />
          </Banner>
        )}
      </ScrollView>
      {notice && (
        <Banner backgroundColor="state.error.base" contentColor="text.white" style={styles.notice}>
          <Banner.Icon name="AlertFill" />
          <Banner.Content>
            <Banner.Description color="text.white">{strings(noticeTexts[notice])}</Banner.Description>
          </Banner.Content>
          <Banner.Dismiss onPress={onDismissNotice} />
        </Banner>
      )}
      <View style={styles.footer}>
        <Button
          title={acceptLabel}
          style={styles.button}
          isLoading={isAccepting}
          disabled={!isReady || isBusy}
          onPress={onAccept}
          testID={TermsAcceptanceTestID.acceptButton}
        />
        {onLater && (
          <Button
            variant="outline"
            title={strings('TermsAcceptance.later')}
            style={styles.button}
            // The button works even while the acceptance is on its way: on a line that hangs, a ride may wait
            // behind this screen.
            disabled={isBusy && !isAccepting}
            onPress={onLater}
            testID={TermsAcceptanceTestID.laterButton}
          />
        )}
      </View>
    </View>
  );
}

interface TermsDocumentRowProps {
  title: string;
  isLoading: boolean;
  disabled: boolean;
  onPress(): void;
}

function TermsDocumentRow({ title, isLoading, disabled, onPress }: TermsDocumentRowProps) {
  const styles = useStyles(sheet);
  const isEnabled = !isLoading && !disabled;
  return (
    <PressableWithScale
      accessibilityRole="link"
      accessibilityState={{ disabled: !isEnabled, busy: isLoading }}
      disabled={!isEnabled}
      onPress={onPress}
      style={styles.row}
      testID={TermsAcceptanceTestID.documentRow}
    >
      <View style={styles.rowTexts}>
        <Text variant="label.medium" color={isEnabled ? 'text.strong' : 'text.disabled'}>
          {title}
        </Text>
        {isEnabled && (
          <Text variant="paragraph.xSmall" color="text.sub">
            {strings('TermsAcceptance.opensOutside')}
          </Text>
        )}
      </View>
      {isEnabled && <Icon name="ExternalLink" size="5" color="icon.sub" />}
      {isLoading && <Spinner size={20} />}
    </PressableWithScale>
  );
}

const BELOW = 26;

const sheet = StyleSheet.create(({ borderRadius, colors, spacing }, { insets }) => ({
  screen: { flex: 1, backgroundColor: colors.bg.white },
  line: { height: 1, backgroundColor: colors.stroke.soft },
  /** The button is as high as those of the screens before and after. */
  button: { minHeight: 52 },
  summary: { padding: spacing['4'] },
  middle: { flex: 1 },
  content: { gap: spacing['3'], padding: spacing['4'] },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    padding: spacing['4'],
    borderWidth: 1,
    borderColor: colors.stroke.soft,
    borderRadius: borderRadius.md,
  },
  rowTexts: { flex: 1, gap: spacing['0.5'] },
  notice: { marginHorizontal: spacing['4'], marginBottom: spacing['3'] },
  footer: {
    gap: spacing['3'],
    paddingTop: spacing['4'],
    paddingHorizontal: spacing['4'],
    paddingBottom: insets.bottom || BELOW,
    borderTopWidth: 1,
    borderTopColor: colors.stroke.soft,
  },
}));
