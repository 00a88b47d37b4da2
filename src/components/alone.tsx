import { Children, Component, type ErrorInfo, type ReactNode } from 'react';
import { captureException, captureFatalException } from '#/foundation/crash-reports';

/** Milliseconds until what left an empty place is drawn again: by then the app has asked for most records anew. */
const PAUSE = 30_000;

interface Props {
  children?: ReactNode;
  /** Draws what stands in the place of a screen or sheet, and offers to try again. Other places stay empty. */
  instead?(tryAgain: () => void): ReactNode;
}

/** Keeps to itself what can't be drawn: all that stands around it goes on. */
export class Alone extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };
  private reported = '';
  private timer?: ReturnType<typeof setTimeout>;

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown, info: ErrorInfo) {
    const componentStack = info.componentStack ?? undefined;
    if (this.props.instead) captureFatalException(error, componentStack);
    else {
      const reason = String(error);
      if (reason !== this.reported)
        captureException(error, undefined, { title: 'DrawingError', componentStack });
      this.reported = reason;
      this.timer = setTimeout(this.tryAgain, PAUSE);
    }
  }

  override componentWillUnmount() {
    clearTimeout(this.timer);
  }

  private tryAgain = () => this.setState({ hasFailed: false });

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return this.props.instead?.(this.tryAgain) ?? null;
  }
}

/** Keeps each of its children to itself. */
export const EachAlone = ({ children }: { children: ReactNode }) =>
  Children.map(children, (child) => <Alone>{child}</Alone>);
