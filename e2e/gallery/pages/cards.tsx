/*
 * Shows cards in each variant, a card with picture and footer, a stat row and accordions. The
 * samples are static: the cards' press handler is empty, and the page passes the accordions only a
 * starting or disabled state and no handlers.
 */
import { Accordion, Card, CardVariant, Icon, StatRow, Text } from '#/design';
import { Sample } from '../gallery';

/**
 * The card loop runs over the values of CardVariant, which serve as key and sample name too, so a
 * new variant gets its own sample without a change here.
 */
export default function Cards() {
  // The picture card shows what remains of the layout when the image has nothing to show; the
  // image still gets an aspectRatio of 3. Among the accordions, the first starts open through
  // defaultExpanded, the second has an icon and a title with flex 1, which takes the free width
  // between icon and indicator, and the disabled one has no content part at all.
  return (
    <>
      {Object.values(CardVariant).map((variant) => (
        <Sample key={variant} name={variant} stacked>
          <Card variant={variant} onPress={() => {}}>
            <Card.Content>
              <Card.Title>Fernwick Station</Card.Title>
              <Card.Description>
                Four cars and two mopeds stand here, three minutes from you.
              </Card.Description>
            </Card.Content>
          </Card>
        </Sample>
      ))}
      <Sample name="with a picture that is not there, and a footer" stacked>
        <Card>
          <Card.Image aspectRatio={3} source={{ uri: 'data:image/png;base64,' }} />
          <Card.Content padding="3">
            <Card.Title>Moped</Card.Title>
          </Card.Content>
          <Card.Footer padding="3">
            <Text variant="paragraph.small">0.25 € a minute</Text>
          </Card.Footer>
        </Card>
      </Sample>
      <Sample name="stat row" stacked>
        <StatRow
          items={[
            { label: 'Range', value: '84 km' },
            { label: 'Battery', value: '76 %' },
            { label: 'Walk', value: '3 min' },
          ]}
        />
      </Sample>
      <Sample name="accordions: open, closed, disabled" stacked>
        <Accordion defaultExpanded>
          <Accordion.Header>
            <Accordion.Title>Opening hours</Accordion.Title>
            <Accordion.Indicator />
          </Accordion.Header>
          <Accordion.Content>
            <Text variant="paragraph.small" color="text.sub">
              Monday to Friday from six in the morning until ten at night; on weekends from eight.
            </Text>
          </Accordion.Content>
        </Accordion>
        <Accordion>
          <Accordion.Header>
            <Icon name="MapPin" size="5" />
            <Accordion.Title style={{ flex: 1 }}>Address</Accordion.Title>
            <Accordion.Indicator />
          </Accordion.Header>
          <Accordion.Content>
            <Text>1 Harbour Street</Text>
          </Accordion.Content>
        </Accordion>
        <Accordion disabled>
          <Accordion.Header>
            <Accordion.Title>Contact</Accordion.Title>
            <Accordion.Indicator />
          </Accordion.Header>
        </Accordion>
      </Sample>
    </>
  );
}
