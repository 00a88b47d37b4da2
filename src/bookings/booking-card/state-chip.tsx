import { Chip, type ChipProps } from '#/components/themed';
import { Colors } from '#/design/theming/legacy-palette';
import { strings, type TextKey } from '#/foundation/texts/translations';

const looks: Record<string, [label: TextKey, color: ChipProps['color']]> = {
  BOOKED: ['Booking.state.booked', 'primary'],
  APPROVED: ['Booking.state.approved', '#1FC16B'],
  DELIVERED: ['Booking.state.delivered', 'primary'],
  SUCCESSFUL: ['Booking.state.successful', '#1FC16B'],
  CANCELED: ['Booking.state.canceled', 'error'],
  ABORTED: ['Booking.state.aborted', 'warning'],
  EXPIRED: ['Booking.state.expired', 'warning'],
  DECLINED: ['Booking.state.declined', 'warning'],
};

export function BookingStateChip({ state, ...props }: { state: string } & Partial<ChipProps>) {
  const [label, color] = looks[state] ?? [state as TextKey, 'default' as const];
  const ground = Colors.colors.BACKGROUND;
  return <Chip label={strings(label)} color={color} ground={ground} variant="outlined" {...props} />;
}
