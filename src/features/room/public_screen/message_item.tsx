import type { ComponentType } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import type { LiveRoomMsgBase, LiveRoomMsgType } from '#/model/live_room_msg';
import { LiveRoomActivityMessage } from './activity_card';
import * as house from './house_rows';
import type { Of } from './message_frame';
import * as people from './people_rows';
import { PublicScreenRank } from './song_queue_card';

type RowOf<T extends LiveRoomMsgType> = Extract<LiveRoomMsgBase, { type: T }>;

/** How each kind of row looks. */
const views: { [T in LiveRoomMsgType]: ComponentType<Of<RowOf<T>>> } = {
  chatTextMsg: people.ChatRow,
  joinRoomActionMsg: people.EntryRow,
  joinLiveActionMsg: people.JoinMicRow,
  offLiveActionMsg: people.OffMicRow,
  sendGiftActionMsg: people.GiftRow,
  sendScrawlGift: people.DrawnGiftRow,
  sendFacialAnimation: people.EmojiRow,

  announcement: house.AnnouncementRow,
  roomWelcome: house.WelcomeRow,
  banActionMsg: house.BanRow,
  kickOutActionMsg: house.KickOutRow,
  notice: house.NoticeRow,
  receptionNewMale: house.ReceptionRow,
  roomRichMessage: house.RichRow,
  joinHostGroupMsg: house.FollowRow,
  userDataChanged: house.LevelRow,
  recharge: house.RechargeRow,
  shareReward: house.ShareRewardRow,
  treasureBox: house.TreasureBoxRow,
  lotteryMsg: house.LotteryRow,
  userActivityResult: house.ActivityResultRow,
  sendRedPackets: house.RedPacketRows,
  liveRoomCustomMessageTip: house.RedPacketTipRow,
  heavenlyRedPacket: house.HeavenlyRedPacketRow,
  wishListStatusChanged: house.WishListRow,

  activityTip: ({ row: { activity } }) => (
    <View style={s.card}>
      <LiveRoomActivityMessage activity={activity} />
    </View>
  ),
  customWidget: ({ row: { rank, price, mode } }) => <PublicScreenRank rank={rank} price={price} mode={mode} />,
};

/** A row of a room's messages. */
export function MessageItem({ row }: Of<LiveRoomMsgBase>) {
  const Row = views[row.type] as ComponentType<Of<LiveRoomMsgBase>>;
  return <Row row={row} />;
}

const s = sheet({ card: { marginBottom: 5, maxWidth: '100%' } });
