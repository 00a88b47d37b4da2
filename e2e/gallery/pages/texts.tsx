import {
  BikeLoader,
  Container,
  Icon,
  IconName,
  Loader,
  palette,
  Spinner,
  Text,
  type TextVariant,
} from '#/design';
import { Sample } from '../gallery';

const variants: TextVariant[] = [
  'title.h4',
  'title.h5',
  'title.h6',
  'label.large',
  'label.medium',
  'label.small',
  'label.xSmall',
  'paragraph.large',
  'paragraph.medium',
  'paragraph.small',
  'paragraph.xSmall',
  'subheading.medium',
  'subheading.xxSmall',
];

export default function Texts() {
  return (
    <>
      <Sample name="type scale">
        {variants.map((variant) => (
          <Text key={variant} variant={variant}>
            {variant}
          </Text>
        ))}
      </Sample>
      <Sample name="text colours">
        {['text.strong', 'text.sub', 'text.soft', 'text.disabled', 'brand.base', palette.red[500]].map(
          (color) => (
            <Text
              key={color}
              aria-disabled={color === 'text.disabled'}
              color={color}
              variant="paragraph.small"
            >
              {color}
            </Text>
          ),
        )}
      </Sample>
      <Sample name="icons">
        {(Object.keys(IconName) as IconName[]).map((name) => (
          <Icon key={name} name={name} />
        ))}
      </Sample>
      <Sample name="loaders">
        <Loader />
        <Spinner size={36} color="text.soft" />
        <BikeLoader />
        <Loader size={14} strokeWidth={2} color="state.error.base" />
      </Sample>
      <Sample name="containers: loading, failed" stacked>
        <Container isLoading>{null}</Container>
        <Container isError>{null}</Container>
      </Sample>
    </>
  );
}
