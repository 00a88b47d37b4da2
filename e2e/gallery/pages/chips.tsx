/*
 * Shows chips in each pairing of variant and colour, then in each size, and last in a narrow
 * space.
 */
import { View } from 'react-native';
import { Chip, ChipColor, ChipSize, ChipVariant } from '#/design';
import { Sample } from '../gallery';

/**
 * The loops nest, so each variant's sample holds one chip for each ChipColor. The View of width
 * 160 limits the last chip, so its long label has to cope with too little room.
 */
export default function Chips() {
  return (
    <>
      {Object.values(ChipVariant).map((variant) => (
        <Sample key={variant} name={variant}>
          {Object.values(ChipColor).map((color) => (
            <Chip key={color} label={color} color={color} variant={variant} size="small" icon="Clock" />
          ))}
        </Sample>
      ))}
      <Sample name="sizes, as buttons">
        {Object.values(ChipSize).map((size) => (
          <Chip key={size} label={size} size={size} color="secondary" icon="MapPin" onPress={() => {}} />
        ))}
      </Sample>
      <Sample name="with little room">
        <View style={{ width: 160 }}>
          <Chip label="A label that is longer than its chip" icon="Info" color="info" />
        </View>
      </Sample>
    </>
  );
}
