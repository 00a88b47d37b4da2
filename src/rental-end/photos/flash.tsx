import { useCallback, useState } from 'react';
import { Line, Path, Svg, Text } from 'react-native-svg';

/** The modes in the order in which the button goes through them. */
export const FLASH_MODES = ['off', 'on', 'auto'] as const;
export type FlashMode = (typeof FLASH_MODES)[number];

export function useFlashMode(initial: FlashMode = 'auto') {
  const [flashMode, setFlashMode] = useState(FLASH_MODES.includes(initial) ? initial : 'auto');
  const toggleFlash = useCallback(
    () => setFlashMode((mode) => FLASH_MODES[(FLASH_MODES.indexOf(mode) + 1) % FLASH_MODES.length] ?? 'auto'),
    [],
  );
  return { flashMode, toggleFlash };
}

interface Props {
  mode: FlashMode;
  size?: number;
  color?: string;
}

const BOLT = 'M11 2 4 13.5h5.5L8 22l9-12.5h-6L13.5 2z';
/** The bolt with a gap along the stroke that crosses it out. */
const CUT_BOLT = 'M11 2 8.6 6l5.6 5.6L16 9.5h-5L13.5 2zM6.8 8.9 4 13.5h5.5L8 22l4-5.6z';

export const FlashIcon = ({ mode, size = 28, color = 'white' }: Props) => (
  <Svg width={size} height={size} viewBox="0 0 24 24">
    <Path d={mode === 'off' ? CUT_BOLT : BOLT} fill={color} />
    {mode === 'off' && (
      <Line x1={3} y1={3} x2={20} y2={20} stroke={color} strokeWidth={2} strokeLinecap="round" />
    )}
    {mode === 'auto' && (
      <Text x={16} y={21} fontSize={10} fontWeight="700" fill={color}>
        A
      </Text>
    )}
  </Svg>
);
