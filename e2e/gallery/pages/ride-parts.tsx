import { useState } from 'react';
import { View } from 'react-native';
import { Icon, IconButton } from '#/design';
import { ActionRow } from '#/group-ride/action-row';
import { NumberBadge } from '#/group-ride/number-badge';
import { RentalTutorialContent } from '#/rental-end/rental-tutorial';
import { Sample } from '../gallery';
import { Operator } from '../operator';

const arrow = <Icon name="CaretRight" size="5" />;
const nothing = () => {};
const picture = (width: number, height: number) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="#0A7C66"/></svg>`)}`;

const tutorial = {
  id: 1,
  trigger: ['START_RENTAL'],
  customerSupport: true,
  doNotShowAgain: true,
  slides: [
    { title: 'Check the brakes', description: 'Pull both levers. '.repeat(40), image: picture(120, 400) },
    { title: 'Wear the helmet', description: 'It lies in the box behind the seat.' },
  ],
};

function Tutorial() {
  const [round, setRound] = useState(0);
  return (
    <RentalTutorialContent
      key={round}
      onClose={() => setRound(round + 1)}
      rentalTutorialData={{ tutorial }}
    />
  );
}

export default () => (
  <>
    <Sample name="action rows" stacked>
      <ActionRow icon="CustomerService2Line" title="Contact support" trailing={arrow} onPress={nothing} />
      <ActionRow
        icon="MapPinOutline"
        title="Upper Riverside Promenade at the Old Grain Market 128"
        subtitle="Parked here since ten"
      />
      <ActionRow
        icon="FlagLine"
        title="Not now"
        subtitle="While the ride is paused"
        disabled
        onPress={nothing}
        trailing={<IconButton icon="Info" accessibilityLabel="Why" onPress={nothing} />}
      />
    </Sample>
    <Sample name="number badges">
      {['#0A7C66', '#FFB800', '#FFFFFF', '#123456', 'crimson'].map((color, index) => (
        <NumberBadge key={color} number={index === 4 ? 128 : index + 1} color={color} />
      ))}
    </Sample>
    <Operator>
      <Sample name="tutorial before a ride" stacked>
        <View style={{ marginHorizontal: -16 }}>
          <Tutorial />
        </View>
      </Sample>
    </Operator>
  </>
);
