import { View } from 'react-native';
import { FlashList, FlatList, Skeleton, Text, useTheme } from '#/design';
import { Sample } from '../gallery';

const whole = { width: '100%' } as const;
const rows = ['Per minute', 'Per hour', 'Per day'];
const drawRow = ({ item }: { item: string }) => <Text variant="paragraph.small">{item}</Text>;

export default function Skeletons() {
  const { lineHeight } = useTheme().typography.paragraph.small;
  return (
    <>
      {(['pulse', 'shimmer'] as const).map((animation) => (
        <Sample key={animation} name={animation}>
          <Skeleton animation={animation} style={{ ...whole, flexDirection: 'row', gap: 12 }}>
            <Skeleton.Circle />
            <View style={{ flex: 1, gap: 8 }}>
              <Skeleton.Text lines={3} />
              <Skeleton.Box height={60} borderRadius="md" />
            </View>
          </Skeleton>
        </Sample>
      ))}
      <Sample name="arrived">
        <Skeleton isLoading={false} content={<Text>Fernwick Station</Text>} />
      </Sample>
      <Sample name="lists: plain, recycling, loading, empty, failed">
        <FlatList style={whole} data={rows} renderItem={drawRow} itemSpacing="2" />
        <View style={{ ...whole, height: 3 * lineHeight + 16 }}>
          <FlashList data={rows} renderItem={drawRow} itemSpacing="2" />
        </View>
        <FlatList data={rows} renderItem={drawRow} isLoading />
        <FlatList data={[]} renderItem={drawRow} />
        <FlatList data={rows} renderItem={drawRow} isError />
      </Sample>
    </>
  );
}
