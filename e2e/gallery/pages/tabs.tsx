import { useState } from 'react';
import { TabBar } from '#/design';
import { Sample } from '../gallery';

const items = ['All', 'Car', 'Moped', 'Kick-scooter', 'Bike'].map((title) => ({ key: title, title }));

export default function Tabs() {
  const [index, setIndex] = useState(0);
  return (
    <>
      <Sample name="by content" stacked>
        <TabBar items={items.slice(0, 3)} index={index % 3} onIndexChange={setIndex} />
      </Sample>
      <Sample name="scrolling, the fourth chosen" stacked>
        <TabBar items={items} index={3} onIndexChange={setIndex} scrollable />
      </Sample>
      <Sample name="with icons" stacked>
        <TabBar
          items={[
            { key: 'me', title: 'Personal', icon: 'MapPin' },
            { key: 'work', title: 'Business', icon: 'Users' },
          ]}
          index={1}
          onIndexChange={() => {}}
        />
      </Sample>
      <Sample name="alone">
        <TabBar items={items.slice(0, 1)} index={0} onIndexChange={() => {}} />
      </Sample>
    </>
  );
}
