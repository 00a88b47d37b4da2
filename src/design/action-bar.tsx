import { View } from 'react-native';
import { Button, type ButtonProps } from './button';
import { StyleSheet, useStyles } from './style-sheet';
import { Text } from './text';

type Action = Pick<ButtonProps, 'title' | 'onPress' | 'isLoading' | 'disabled' | 'testID'>;

interface Props {
  /** The main thing to do on this screen or sheet. */
  main: Action;
  /** The way out of the main action, or its alternative. */
  second?: Action;
  /** What the press costs or means, right above it. */
  note?: string;
}

/** The buttons at the foot of a screen or a sheet, within reach of the thumb and of one height in every journey. */
export function ActionBar({ main, second, note }: Props) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.bar}>
      {note ? (
        <Text variant="paragraph.xSmall" color="text.sub" textAlign="center">
          {note}
        </Text>
      ) : null}
      <Button {...main} />
      {second ? <Button variant="secondary" {...second} /> : null}
    </View>
  );
}

const sheet = StyleSheet.create(({ spacing }) => ({ bar: { gap: spacing['2'] } }));
