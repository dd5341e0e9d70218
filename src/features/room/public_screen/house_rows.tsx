import { useContext } from 'react';
import { maidianApi } from '#/api/maidian';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { RichWords } from '#/components/rich_words';
import { inline } from '#/components/tag/inline';
import { showHostTaskCenter } from '#/features/host_tasks/host_task_center';
import { TheirWords } from '#/features/links/their_words';
import { showWishes } from '#/features/wishes/show_wishes';
import { isMe } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type * as rows from '#/model/live_room_msg';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';
import { secondsToString } from '#/utils/time_util';
import { messageColors, nameColorOf } from './message_colors';
import { Activity, Focus, MessageFrame, Name, type Of, Red, RowRoom } from './message_frame';
import { openLink, toCardOf } from './message_taps';

// System rows, and what users reach and win.

const SYSTEM = '系统消息：';

const useRowRoom = () => useContext(RowRoom) as RoomInfo;
const isHost = ({ creatorId }: RoomInfo) => isMe(creatorId);

/** For rows that open a user's card wherever they are tapped. */
const useCardOf = (user: UserInfo | undefined) => toCardOf(user, useRowRoom());

// Rules and notices.

export const AnnouncementRow = () => (
  <MessageFrame>
    同城暖柚公告：提倡积极阳光交友，严禁涉黄、涉恐、涉政、低俗、辱骂等行为。发现违规行为将被封禁。保护网络绿色环境，从你我做起！
  </MessageFrame>
);

export function WelcomeRow() {
  const { creator, kind } = useRowRoom();
  return (
    <MessageFrame>
      欢迎来到 {creator?.nick} 的七人{kind.welcomesTo}
      房，在此房间送礼物，收礼者将获得全部礼物奖励。快来上麦，我们开始游戏！
    </MessageFrame>
  );
}

export const BanRow = ({ row: { forbidUser, remaining } }: Of<rows.LiveRoomMsgBan>) => (
  <MessageFrame onPress={useCardOf(forbidUser)}>
    {forbidUser?.nick}被禁言，{secondsToString(remaining)}后解除封禁
  </MessageFrame>
);

export const KickOutRow = ({ row: { kickUser } }: Of<rows.LiveRoomMsgKickOut>) => (
  <MessageFrame onPress={useCardOf(kickUser)}>{kickUser?.nick}被踢出了直播间</MessageFrame>
);

/** Notices that a user has sent look like chat messages, not like the system's. The app's own hints have no sender. */
export function NoticeRow({ row: { fromUser, isSystem, text, jumpText, jumpUri } }: Of<rows.LiveRoomMsgNotice>) {
  const room = useRowRoom();
  const sender = isSystem ? undefined : fromUser;
  return (
    <MessageFrame sender={sender} onPress={jumpUri ? () => openLink(jumpUri, room) : undefined}>
      {isSystem && SYSTEM}
      {sender ? <Announced by={sender} text={text} /> : text}
      {jumpText.trim() && jumpText}
    </MessageFrame>
  );
}

/** The text may begin with the sender's name, as the row does. */
function Announced({ by, text }: { by: UserInfo; text: string }) {
  const name = maxLength(by.nick, 4);
  const words = text.startsWith(name) ? text.slice(name.length) : text;
  return (
    <>
      <Name user={by} after="：" />
      <TheirWords text={words} color={messageColors.basicTextColor} />
    </>
  );
}

export function ReceptionRow({ row: { text, jumpUri } }: Of<rows.LiveRoomMsgReceptionNewMale>) {
  const room = useRowRoom();
  return (
    <MessageFrame>
      <Txt onPress={() => openLink(jumpUri, room)}>{text}</Txt>
    </MessageFrame>
  );
}

export function RichRow({ row: { fromUser, data = [], showAvatar } }: Of<rows.LiveRoomRichMsg>) {
  const room = useRowRoom();
  return (
    <MessageFrame sender={showAvatar ? fromUser : undefined}>
      <RichWords spans={data} follow={(link) => openLink(link, room)} />
    </MessageFrame>
  );
}

// Follows, levels, recharges.

export function FollowRow({ row: { fromUser } }: Of<rows.LiveRoomMsgJoinHostGroup>) {
  const { creator } = useRowRoom();
  const showCard = useCardOf(fromUser);
  return (
    <MessageFrame>
      <Txt onPress={showCard}>{fromUser?.nick}</Txt> 关注了 {creator?.nick}
    </MessageFrame>
  );
}

export function LevelRow({ row: { fromUser, levelChanged } }: Of<rows.LiveRoomMsgUserDataChanged>) {
  if (!levelChanged) return null;
  const { level, medal, rightList } = levelChanged;
  const rights = rightList?.flatMap((right) => right?.name || []).join('、');
  return (
    <MessageFrame sender={fromUser}>
      <Name user={fromUser} /> 升到了<Focus>{level}级</Focus>，获得了 <Focus>{medal?.name}</Focus> 与{' '}
      <Focus>{rights}</Focus> 特权
    </MessageFrame>
  );
}

export const RechargeRow = ({
  row: { fromUser, getItemDesc, firstRecharge, rechargeValue },
}: Of<rows.LiveRoomMsgRecharge>) => (
  <MessageFrame onPress={useCardOf(fromUser)}>
    {fromUser?.nick}在直播间完成
    {firstRecharge === 1 ? (
      <Focus> 首充任务</Focus>
    ) : (
      <>
        <Focus> 充值{rechargeValue || firstRecharge}元</Focus>
        ，获得 <Focus>{getItemDesc}</Focus>
      </>
    )}
  </MessageFrame>
);

export const ShareRewardRow = ({ row: { fromUser, rewardCount, rewardName } }: Of<rows.LiveRoomMsgShareReward>) => (
  <MessageFrame onPress={useCardOf(fromUser)}>
    {fromUser?.nick}通过分享获得
    <Focus>
      {' '}
      {rewardCount}
      {rewardName}
    </Focus>
  </MessageFrame>
);

// Prizes.

export const TreasureBoxRow = ({ row: { fromUser, recipient, gift } }: Of<rows.LiveRoomMsgTreasureBox>) => (
  <MessageFrame sender={fromUser}>
    <Name user={fromUser} /> 通过寻宝小棠送给 <Name user={recipient} /> 一个{' '}
    <Focus>
      {gift?.name}({gift?.price}钻)
    </Focus>
  </MessageFrame>
);

export const LotteryRow = ({ row }: Of<rows.LiveRoomMsgLottery>) => (
  <MessageFrame>
    {SYSTEM}
    <Name user={row.fromUser} /> 玩了{row.gameCount}次甜蜜转盘，获得{row.prizeType === 1 && '神秘大奖'}{' '}
    <Focus>{prizeOf(row)}</Focus>
  </MessageFrame>
);

function prizeOf({ gift, giftCount, gameCount, prizeType, bonusPoint }: rows.LiveRoomMsgLottery): string {
  const count = prizeType === 1 ? '' : `${giftCount}个`;
  const others = gameCount > 1 ? '等一堆礼物' : '';
  const points = bonusPoint > 0 ? `和${bonusPoint}转盘积分` : '';
  return `${count}${gift?.name}(${gift?.price}钻石)${others}${points}`;
}

export function ActivityResultRow({ row }: Of<rows.LiveRoomMsgUserActivityResult>) {
  const room = useRowRoom();
  const { fromUser, targetUser, activeMsg, activeReward, msgStyleType, jumpUri } = row;
  const hasAvatar = msgStyleType === 1;
  return (
    <MessageFrame
      sender={hasAvatar ? fromUser : undefined}
      onPress={jumpUri ? () => openLink(jumpUri, room) : undefined}
    >
      {!hasAvatar && SYSTEM}
      <Name user={fromUser} />
      {activeMsg}
      <Name user={targetUser} />
      <Focus>{activeReward}</Focus>
    </MessageFrame>
  );
}

// Red packets.

export const RedPacketRows = ({
  row: { fromUser, sendDiamondCount, receivers },
}: Of<rows.LiveRoomMsgSendRedPackets>) => (
  <>
    {fromUser && (
      <RedPacketRow user={fromUser}>
        发出了一个 <Focus>红包({sendDiamondCount}钻)</Focus>
      </RedPacketRow>
    )}
    {receivers.map(
      ({ userInfo, receiveCount, lucky }) =>
        userInfo && (
          <RedPacketRow key={userInfo.id} user={userInfo}>
            从红包中获得了{' '}
            <Focus>
              {receiveCount}金币{lucky === 1 && '(手气最佳)'}
            </Focus>
            <Img src="images/red_packet_bill_icon.png" width={17} height={17} style={inline} />
          </RedPacketRow>
        ),
    )}
  </>
);

const RedPacketRow = ({ user, children }: { user: UserInfo; children: React.ReactNode }) => (
  <MessageFrame sender={user} onPress={useCardOf(user)}>
    <Txt color={nameColorOf(user)}>{user.nick}：</Txt>
    {children}
  </MessageFrame>
);

export function RedPacketTipRow({ row: { newMessage, subContent, jumpUri } }: Of<rows.LiveRoomMsgCustomTipInfo>) {
  const room = useRowRoom();
  if (!newMessage) return null;
  const showDetails = () => {
    if (!jumpUri) return;
    openLink(jumpUri, room);
    maidianApi.upload('click_redpop_screen', 'click');
  };
  return (
    <MessageFrame>
      下一轮<Red>{newMessage}</Red>将在<Red>{subContent}</Red>发放,只有保持开播状态才可以参加哦,
      <Red onPress={showDetails}> 点击查看{'>'}</Red>
    </MessageFrame>
  );
}

export function HeavenlyRedPacketRow({ row: { data } }: Of<rows.LiveRoomMsgHeavenlyRedPacket>) {
  const room = useRowRoom();
  const { reward_text: reward, link } = data;
  if (!isHost(room))
    return (
      <MessageFrame>
        红娘成功触发<Red> 今日专享-随机礼包 </Red>任务！快帮TA完成任务吧
      </MessageFrame>
    );
  const open = typeof link === 'string' && link ? () => openLink(link, room) : showHostTaskCenter;
  return (
    <MessageFrame onPress={open}>
      仅限今天！恭喜收到<Red>{reward ? `价值${reward}` : '天降红包'}</Red>的<Red>今日专享-随机礼包</Red>,
      先领礼包再做任务，点击文字查看详情{'>'}
    </MessageFrame>
  );
}

// Wishes.

export function WishListRow({ row }: Of<rows.LiveRoomMsgWishListStatusChanged>) {
  const { creator, creatorId } = useRowRoom();
  const finisher = row.wish?.finisher;
  const showFinisher = useCardOf(finisher);
  if (!creator) return null;
  const [host, they] = creator.gender === Gender.male ? ['月老', '他'] : ['红娘', '她'];
  switch (row.changedType) {
    case 0:
      return (
        <MessageFrame>
          {host}发起了<Activity onPress={() => showWishes(creatorId)}> 心愿单 </Activity>帮助{they}完成心愿吧！
        </MessageFrame>
      );
    case 1:
      return (
        <MessageFrame>
          {host}删除了{they}的<Activity> 心愿单 </Activity>
        </MessageFrame>
      );
    case 3:
      return (
        <MessageFrame onPress={showFinisher}>
          {SYSTEM}
          <Name user={finisher} /> 完成了{row.fromUser?.nick}的心愿
        </MessageFrame>
      );
    default:
      return null;
  }
}
