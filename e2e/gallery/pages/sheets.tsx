import { type PropsWithChildren, useRef, useState } from 'react';
import { View } from 'react-native';
import {
  BottomSheet,
  BottomSheetFlatList,
  BottomSheetFooterSpacing,
  BottomSheetHeader,
  BottomSheetInfoBanner,
  type BottomSheetRef,
  BottomSheetScrollView,
  BottomSheetView,
} from '#/components/bottom-sheet';
import { Button, Input, Text } from '#/design';

const stations = Array.from({ length: 30 }, (_, index) => `Station ${index + 1}`);
const inside = { spacing: '4', style: { padding: 16 } } as const;

/** A phone's screen with a map that can be tapped beside the sheets. */
export function Phone({ height = 360, children }: PropsWithChildren<{ height?: number }>) {
  return (
    <View
      testID="phone"
      style={{ height, marginHorizontal: -16, overflow: 'hidden', backgroundColor: '#B9D3C2' }}
    >
      {children}
    </View>
  );
}

function Town() {
  const [taps, setTaps] = useState(0);
  return (
    <View style={{ padding: 16 }}>
      <Button title={`Map ${taps}`} size="small" fullWidth={false} onPress={() => setTaps(taps + 1)} />
    </View>
  );
}

function Station() {
  const sheet = useRef<BottomSheetRef>(null);
  const [isOpen, setOpen] = useState(true);
  const [isAsking, setAsking] = useState(false);
  return (
    <Phone height={700}>
      <Town />
      {isOpen ? (
        <BottomSheet
          ref={sheet}
          snapPoints={['40%', '80%']}
          enableDynamicSizing={false}
          enablePanDownToClose
          withBackdrop={false}
          onClose={() => setOpen(false)}
          header={<BottomSheetHeader title="Market square" onClose={() => sheet.current?.close()} />}
          footer={<Button title="Reserve" onPress={() => setAsking(true)} />}
        >
          <BottomSheetScrollView testID="stations" containerProps={inside}>
            {stations.map((name) => (
              <Text key={name}>{name}</Text>
            ))}
            <BottomSheetFooterSpacing />
          </BottomSheetScrollView>
        </BottomSheet>
      ) : (
        <Button title="Open" onPress={() => setOpen(true)} />
      )}
      {isAsking && (
        <BottomSheet
          enablePanDownToClose
          onClose={() => setAsking(false)}
          header={<BottomSheetHeader title="Your code" />}
        >
          <BottomSheetView containerProps={inside}>
            <Input label="Code" />
            <Button title="Confirm" onPress={() => setAsking(false)} />
          </BottomSheetView>
        </BottomSheet>
      )}
    </Phone>
  );
}

export default () => (
  <>
    <Station />
    <Phone>
      <BottomSheet withHandle={false} footer={<Button title="Confirm" size="small" />}>
        <BottomSheetView containerProps={inside}>
          <Text>Sized to its content and its footer, without a handle</Text>
        </BottomSheetView>
      </BottomSheet>
    </Phone>
    <Phone>
      <BottomSheet snapPoints={['90%']} enableDynamicSizing={false}>
        <BottomSheetFlatList
          data={[]}
          renderItem={null}
          ListHeaderComponent={<Text style={{ padding: 16 }}>An empty list</Text>}
        />
      </BottomSheet>
    </Phone>
    <View>
      {(['success', 'warning', 'error'] as const).map((color) => (
        <BottomSheetInfoBanner
          key={color}
          color={color}
          icon="Info"
          label="Reservation expires in 14:59"
          action={{ label: 'Extend', onPress: () => {} }}
        />
      ))}
    </View>
  </>
);
