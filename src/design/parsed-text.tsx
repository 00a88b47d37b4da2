import { Fragment, type Ref, useMemo } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { isRtlSet } from '#/foundation/texts/layout-direction';
import { extractParsedText, type ParseRule } from './parse-text';
import { Text, type TextProps } from './text';

interface TextForm extends TextProps {
  as?: 'Text';
}

/** The pieces stand beside each other as texts of their own. */
interface ViewForm extends ViewProps {
  as: 'View';
  textProps?: TextProps;
  ref?: Ref<View>;
}

const RIGHT_TO_LEFT_LETTER = /[\u0590-\u08ff\ufb1d-\ufefc]/;

/** A text in which the parts that rules find look and act differently. */
export function ParsedText({ parse, children, ...props }: (TextForm | ViewForm) & { parse?: ParseRule[] }) {
  const pieces = useMemo(
    () =>
      parse && typeof children === 'string'
        ? extractParsedText(children, parse).map((piece, index) => ({ piece, key: `parsedText-${index}` }))
        : undefined,
    [children, parse],
  );
  if (props.as === 'View') {
    const { as: _, textProps, style, ...outer } = props;
    const runsAgainstLayout =
      isRtlSet() && typeof children === 'string' && !RIGHT_TO_LEFT_LETTER.test(children);
    return (
      <View {...outer} style={[styles.row, runsAgainstLayout && styles.leftToRight, style]}>
        {pieces?.map(({ piece, key }) => <Text key={key} {...textProps} {...piece} />) ?? (
          <Text {...textProps}>{children}</Text>
        )}
      </View>
    );
  }
  const { as: _, style, ...outer } = props;
  const { variant, color, fontWeight } = outer;
  // Browsers take a text's direction from its own letters, not from those of its pieces, and would begin on
  // the left.
  const runsFromTheRight = isRtlSet() && typeof children === 'string' && RIGHT_TO_LEFT_LETTER.test(children);
  return (
    <Text {...outer} style={[runsFromTheRight && styles.rightToLeft, style]}>
      {pieces?.map(({ piece: { children: shown, ...own }, key }) =>
        // A piece without a look of its own has that of the text around it.
        Object.keys(own).length ? (
          <Text key={key} variant={variant} color={color} fontWeight={fontWeight} {...own}>
            {shown}
          </Text>
        ) : (
          <Fragment key={key}>{shown}</Fragment>
        ),
      ) ?? children}
    </Text>
  );
}

const styles = StyleSheet.create({
  rightToLeft: { writingDirection: 'rtl' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  // The pieces of a price stay in their order, from left to right, when the layout is turned round.
  leftToRight: { flexDirection: 'row-reverse', justifyContent: 'flex-end' },
});
