import { useModel } from '#/base/controller';
import { belowSeats } from '#/features/room/below_seats';
import type { RoomViewProps } from '#/features/room/feature_views';
import { SeatStrip, StripButton } from '#/features/room/seat_strip';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import { PaidMinutes } from './paid_minutes';

export const PaidMinutesStrip = belowSeats(({ room }: RoomViewProps) => {
  const minutes = useModel(() => new PaidMinutes(room));
  const { phase, left, price } = minutes;
  if (!phase) return null;
  const text = phase === 'free' ? `后开始扣费，${price}钻/分钟` : '后将下麦，余额不足';
  return (
    <SeatStrip left={left} text={text}>
      <StripButton text="立即充值 >" onPress={() => showChargeDialog()} />
    </SeatStrip>
  );
});
