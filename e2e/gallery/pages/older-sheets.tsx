import { useState } from 'react';
import { ExtendBookingButton } from '#/legacy/extend-booking';
import { ExtensionChoice } from '#/legacy/extend-booking/choice';
import { startingOptions } from '#/legacy/extend-booking/options';
import { LockPanel } from '#/legacy/offline/lock-buttons';
import { DamageReportIcon } from '#/legacy/vehicle-sheets/preview/damage-report-icon';
import { InfoCardWithIcon } from '#/legacy/vehicle-sheets/preview/info-card-with-icon';
import { ParkingSpotBadge } from '#/legacy/vehicle-sheets/preview/parking-spot-badge';
import { Sample } from '../gallery';
import { Operator } from '../operator';

const nothing = () => {};
const done = async () => {};
const booking = { endTime: '2026-03-05T12:00:00Z', extendableUntil: '2026-03-05T13:00:00Z' };
const prices = [2, 3.5, null, null];

function Extension() {
  const [selected, select] = useState<number | null>(1);
  return (
    <ExtensionChoice
      booking={booking}
      currency="EUR"
      options={startingOptions.map((option, index) => ({
        ...option,
        price: prices[index] ?? null,
        isLoading: index === 2,
      }))}
      selected={selected}
      select={select}
      changeCustom={nothing}
      previousTotal={24}
      showsGross
    />
  );
}

export default () => (
  <Operator>
    <Sample name="a longer booking" stacked>
      <Extension />
      <ExtendBookingButton onPress={nothing} />
    </Sample>
    <Sample name="beside the vehicle’s name">
      <ParkingSpotBadge note="Level 2" />
      <ParkingSpotBadge note="Level 2, behind the lifts, left of the pillar" />
      <DamageReportIcon settings={{} as never} handleDamageReport={nothing} />
    </Sample>
    <Sample name="notices" stacked>
      <InfoCardWithIcon
        iconName="info"
        iconSize={26}
        title="Before you ride"
        text="Your driving licence still has to be checked, which takes a few minutes."
      />
    </Sample>
    <Sample name="a lock without internet" stacked>
      <LockPanel lock={{ start: done, lock: done, unlock: done, end: done }} />
    </Sample>
  </Operator>
);
