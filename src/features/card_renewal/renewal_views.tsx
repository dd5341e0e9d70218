import { useRedraw } from '#/base/controller';
import { gradients } from '#/base/theme';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { TrackRenewMaidian } from '#/control/track/track_room';
import { belowSeats } from '#/features/room/below_seats';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { SeatStrip, StripButton } from '#/features/room/seat_strip';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Tells the guest how long the mic is free, and offers to stay once the server has told the price. */
function LinkCardRechargeWidget({ room }: RoomViewProps) {
  const { cardRenewal } = room;
  useRedraw(cardRenewal);
  const { guest, remaining, renewal } = cardRenewal;
  if (!guest || !remaining || room.isOwner) return null;
  const { renewCost } = DorvZTConfigManager.instance;
  if (!renewCost) return <SeatStrip left={remaining} text="后将下麦" />;
  return (
    <SeatStrip left={remaining} text="后将下麦，续费后不限时">
      <StripButton
        text={`${renewCost}钻续费 >`}
        act={renewal}
        to={guest.streamId}
        onPress={() => cardRenewal.renew()}
      />
    </SeatStrip>
  );
}

/** Tells the host what the guest's renewal would earn, and has earned. */
function LinkCardRenewReward({ room }: RoomViewProps) {
  const { cardRenewal } = room;
  useRedraw(cardRenewal);
  if (!room.isOwner) return null;
  const { remaining, isRewarded } = cardRenewal;
  const { rewardAmount } = DorvZTConfigManager.instance;
  const host = Dadavav.instance.currentLogonUser?.gender === Gender.male ? '月老' : '红娘';
  if (isRewarded) return <SeatStrip colors={PINK} text={`用户续费成功，${host}获得${rewardAmount}!`} />;
  if (!remaining) return null;
  return (
    <SeatStrip before="用户在 " left={remaining} text={`内成功续费，\n${host}将获得${rewardAmount}`}>
      <StripButton text="查看" onPress={showDetails} />
    </SeatStrip>
  );
}

function showDetails() {
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/banner/202007/new-user-recept/index.html'), { height: 600 });
  TrackRenewMaidian.trackRenewRewardClick();
}

export const renewalViews = {
  cardRenewal: belowSeats(LinkCardRechargeWidget),
  renewalReward: belowSeats(LinkCardRenewReward),
} satisfies FeatureViews;

const PINK = gradients.accent;
