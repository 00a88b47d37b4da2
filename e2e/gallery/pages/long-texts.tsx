import { ParsedText, type ParseRule, ReadMore } from '#/design';
import { Sample } from '../gallery';

const whole = { width: '100%' } as const;
const story =
  'The old ferry house stands where the river meets the harbour. Riders leave their bikes in the yard, drink a coffee by the water and take a moped back up the hill. In summer there is music on Fridays; in winter the stove is lit. The house was built by the ferryman himself, who is said to have carried every single stone across the river on his back.';

const small: ParseRule[] = [{ type: 'small', variant: 'label.medium', color: 'text.soft' }];
const phone: ParseRule[] = [{ pattern: /\+[\d ]+\d/, color: 'brand.base', fontWeight: 'bold', onPress() {} }];

export default function LongTexts() {
  return (
    <>
      <Sample name="folded, unfolded, short enough">
        <ReadMore containerStyle={whole} variant="paragraph.small" color="text.sub">
          {story}
        </ReadMore>
        <ReadMore containerStyle={whole} variant="paragraph.small" defaultExpanded>
          {story}
        </ReadMore>
        <ReadMore containerStyle={whole}>A short story.</ReadMore>
      </Sample>
      <Sample name="small print of a price, with and without a look of its own">
        <ParsedText variant="title.h5" fontWeight="bold" parse={small}>
          {'€ 0.25 <small>per minute</small>'}
        </ParsedText>
        <ParsedText variant="title.h5" parse={[{ type: 'small' }]}>
          {'€ 0.25 <small>per minute</small>'}
        </ParsedText>
      </Sample>
      <Sample name="found parts, in a text and in a row">
        <ParsedText parse={phone}>Call +43 1 234567 for help.</ParsedText>
        <ParsedText as="View" textProps={{ variant: 'paragraph.small' }} parse={phone}>
          Call +43 1 234567 for help.
        </ParsedText>
      </Sample>
    </>
  );
}
