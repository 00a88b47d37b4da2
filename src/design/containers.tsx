import { type ComponentType, createElement, isValidElement, type ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Loader } from './loaders';
import { FailureState } from './states';
import { StyleSheet, useStyles } from './style-sheet';
import { useTheme } from './theme-provider';
import type { SpacingKey } from './tokens/metrics';

/** A component, or a view that is drawn already. */
export type Replacement = ComponentType | ReactNode;

export const drawReplacement = (view: Replacement): ReactNode =>
  view && !isValidElement(view) && (typeof view === 'function' || typeof view === 'object')
    ? createElement(view as ComponentType)
    : (view as ReactNode);

export interface QueryState {
  isLoading?: boolean;
  isError?: boolean;
  error?: unknown;
  /** Called by the button that is offered after a failure. */
  onRetry?(): void;
  ErrorComponent?: Replacement;
}

interface Props extends QueryState {
  /** Takes all the room that the parent offers. */
  fill?: boolean;
  spacing?: number | SpacingKey;
  center?: boolean;
  style?: StyleProp<ViewStyle>;
  LoaderComponent?: Replacement;
  /** What the content shows. Once it is there, neither another attempt nor its failure takes it away. */
  data?: unknown;
  children?: ReactNode;
}

/**
 * The frame of a sheet or of a part of a screen: shows its content, or that this still loads or couldn't be
 * loaded.
 */
export function Container({
  fill,
  spacing = 0,
  center,
  style,
  isLoading,
  isError,
  error,
  onRetry,
  LoaderComponent,
  ErrorComponent,
  data,
  children,
}: Props) {
  const theme = useTheme();
  const styles = useStyles(sheet);
  const gap = typeof spacing === 'number' ? spacing : theme.spacing[spacing];
  const content = () => {
    if (data) return children;
    // While a repeated attempt runs, its loader says more than the failure before.
    if (isLoading) return drawReplacement(LoaderComponent) ?? <Loader center style={styles.placeholder} />;
    if (isError) return drawReplacement(ErrorComponent) ?? <FailureState error={error} onRetry={onRetry} />;
    return children;
  };
  return (
    <View style={[fill && styles.fill, center && styles.centered, { gap } as ViewStyle, style]}>
      {content()}
    </View>
  );
}

export const ListContainer = Container;

const sheet = StyleSheet.create(({ spacing }) => ({
  fill: { flex: 1 },
  centered: { alignItems: 'center', justifyContent: 'center' },
  placeholder: { gap: spacing['2'], padding: spacing['6'] },
}));
