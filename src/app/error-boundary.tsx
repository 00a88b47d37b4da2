import { Component, type ErrorInfo, type ReactNode } from 'react';
import { connect } from 'react-redux';
import { Colors } from '#/design/theming/legacy-palette';
import { captureFatalException } from '#/foundation/crash-reports';
import type { RootState } from '#/foundation/store';
import { strings } from '#/foundation/texts/translations';
import { IntroCard } from '#/onboarding/intro-card';

interface Props {
  supportEmail: string;
  children: ReactNode;
}

/**
 * Stands in for a screen that can't be drawn. From here the rider starts again at the map, still signed in.
 */
class Boundary extends Component<Props, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError = () => ({ hasError: true });

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    captureFatalException(error, componentStack ?? undefined);
  }

  override render() {
    if (!this.state.hasError) return this.props.children;
    return (
      <IntroCard
        iconName="alert-triangle"
        iconColor={Colors.colors.DANGER}
        text={strings('Alert.somethingWentWrong')}
        description={strings('Alert.contactSupport', { email: this.props.supportEmail })}
        buttonText={strings('Alert.tryAgain')}
        buttonOnPress={() => this.setState({ hasError: false })}
      />
    );
  }
}

export const ErrorBoundary = connect(({ auth }: RootState) => ({
  supportEmail: auth.settings['support.methods']?.email ?? '',
}))(Boundary);
