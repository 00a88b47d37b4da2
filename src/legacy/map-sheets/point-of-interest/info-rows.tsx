/*
 * Builds rows of an icon, texts and a trailing element for a framed list. One private component
 * draws the layout, and the exported rows wrap it: plain or pressable, with a body below, or with
 * a body that an accordion shows and hides. The group then frames whichever rows are really there.
 */
import { Children, isValidElement, type PropsWithChildren, type ReactNode } from 'react';
import { View } from 'react-native';
import {
  Accordion,
  Icon,
  type IconName,
  PressableWithScale,
  Section,
  StyleSheet,
  Text,
  useAccordionContext,
  useStyles,
} from '#/design';

interface Props {
  icon: IconName;
  /** A text, or an element that is drawn as it is. The same holds for the subtitle. */
  title: ReactNode;
  /**
   * An empty text is left out, not drawn as a blank line.
   */
  subtitle?: ReactNode;
  trailing?: ReactNode;
  onPress?(): void;
  testID?: string;
}

function InfoRowContent({ icon, title, subtitle, trailing, testID }: Omit<Props, 'onPress'>) {
  const styles = useStyles(sheet);
  return (
    <View style={styles.row} testID={testID}>
      <Icon name={icon} size="6" color="icon.sub" />
      <View style={styles.texts}>
        {typeof title === 'string' ? <Text variant="paragraph.medium">{title}</Text> : title}
        {typeof subtitle === 'string' && subtitle ? (
          <Text variant="paragraph.xSmall" color="text.soft">
            {subtitle}
          </Text>
        ) : (
          subtitle || null
        )}
      </View>
      {trailing}
    </View>
  );
}

/**
 * The test id goes to the outermost element, so that just one element carries it. Without a
 * handler there is no button role either, and screen readers meet plain content.
 */
export function InfoRow({ onPress, testID, ...content }: Props) {
  if (!onPress) return <InfoRowContent {...content} testID={testID} />;
  return (
    <PressableWithScale accessibilityRole="button" activeScale={0.987} onPress={onPress} testID={testID}>
      <InfoRowContent {...content} />
    </PressableWithScale>
  );
}

export function InfoRowWithBody({ children, ...row }: PropsWithChildren<Props>) {
  const styles = useStyles(sheet);
  return (
    <View>
      <InfoRow {...row} />
      <View style={styles.body}>{children}</View>
    </View>
  );
}

interface ExpandableProps extends Omit<Props, 'onPress' | 'trailing'> {
  /** Called each time that the rider opens the row. */
  onExpand?(): void;
  defaultExpanded?: boolean;
}

/**
 * The accordion reports both directions, but only a change to expanded reaches onExpand; closing
 * is silent.
 */
export function ExpandableInfoRow({
  children,
  onExpand,
  defaultExpanded,
  ...row
}: PropsWithChildren<ExpandableProps>) {
  const styles = useStyles(sheet);
  return (
    <Accordion defaultExpanded={defaultExpanded} onChange={(expanded) => expanded && onExpand?.()}>
      <ExpandableInfoRowHeader {...row} />
      <Accordion.Content style={styles.body}>{children}</Accordion.Content>
    </Accordion>
  );
}

/**
 * Apart from its parent because the accordion's context can be read only below the Accordion that
 * provides it. The indicator takes the trailing place, which is why callers can't set one.
 */
function ExpandableInfoRowHeader({ testID, ...content }: Omit<Props, 'onPress' | 'trailing'>) {
  const { expanded, toggle } = useAccordionContext();
  return (
    <PressableWithScale
      accessibilityRole="button"
      aria-expanded={expanded}
      activeScale={0.987}
      onPress={toggle}
      testID={testID}
    >
      <InfoRowContent {...content} trailing={<Accordion.Indicator />} />
    </PressableWithScale>
  );
}

/** A frame around rows. Without any row there is no frame either. */
export function InfoGroup({ children }: PropsWithChildren) {
  // Conditions in the parent can leave false, null or an empty string among the children. toArray
  // drops the first two and the element check drops the string. A fragment counts as one row, even
  // an empty one.
  const rows = Children.toArray(children).filter(isValidElement);
  return rows.length > 0 && <Section>{rows}</Section>;
}

const sheet = StyleSheet.create(({ spacing }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing['3'],
    minHeight: spacing['14'],
    paddingVertical: spacing['3'],
    paddingHorizontal: spacing['4'],
  },
  texts: { flex: 1 },
  body: { paddingHorizontal: spacing['4'], paddingBottom: spacing['4'] },
}));
