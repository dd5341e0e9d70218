import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import { showHostList } from '#/features/auction/host_sheet';
import type { RoomController } from '#/features/room/room_controller';
import { showEditRoomNameNotice } from '#/features/room/texts/edit_room_name';
import { reportUser } from '#/features/user_card/report_user';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { UserInfo } from '#/model/user';
import { CoverTile } from './cover_tile';
import { showRoomFollowers } from './follow_list';
import { RoomCard } from './room_card';

/** Whose room it is, who manages it and who follows it. */
export const showRoomInfoCard = (room: RoomController) =>
  showSheet((route) => <AuctionRoomInfoCardWidget room={room} route={route} />, { full: true });

interface CardProps {
  card: RoomCard;
}

function AuctionRoomInfoCardWidget({ room, route }: { room: RoomController; route: Route }) {
  const card = useModel(() => new RoomCard(room));
  useRedraw(room);
  return (
    <Panel foot={16} style={s.panel}>
      {card.chat ? <ChatRoomAbout card={card} /> : <PlayRoomAbout card={card} route={route} />}
      <Managers card={card} route={route} />
      {!card.isOwner && <FollowButton card={card} />}
    </Panel>
  );
}

function ChatRoomAbout({ card: { chat, room, followNum } }: CardProps) {
  const { creator, creatorId, showId } = room.roomInfo;
  return (
    <>
      <SheetHead title="房间信息" />
      <View style={s.about}>
        <Img src={creator?.portrait} width={56} height={56} radius={28} placeholder="images/avatar_default.png" />
        <View style={s.words}>
          <View style={s.name}>
            <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.shrinking}>
              {creator?.nick}
            </Txt>
            <Img
              src={`images/chat_open_room_${chat?.isKtv ? 'ktv' : 'chat'}_small.png`}
              width={34}
              height={16}
              style={s.clear}
            />
          </View>
          <Txt size={12} color={colors.faint}>{`ID:${showId || creatorId}   关注:${followNum ?? '…'}`}</Txt>
        </View>
      </View>
    </>
  );
}

function PlayRoomAbout({ card, route }: CardProps & { route: Route }) {
  const { room, isOwner, cover, followNum, userList } = card;
  const { creator, showRoomName, showRoomPic } = room.roomInfo;
  const edit = () => {
    route.close();
    void showEditRoomNameNotice(room);
  };
  const report = () => {
    route.close();
    if (creator) reportUser(creator, room.roomInfo);
  };
  const showFollowers = () => {
    route.close();
    void showRoomFollowers(room);
  };
  return (
    <View style={s.about}>
      {isOwner ? (
        <CoverTile cover={cover} size={88} />
      ) : (
        <Img src={showRoomPic} width={88} height={88} radius={10} placeholder="images/avatar_default.png" />
      )}
      <View style={s.words}>
        <View style={s.name}>
          <Txt size={18} weight={600} color={colors.ink} lines={1} style={[s.shrinking, !isOwner && s.filling]}>
            {showRoomName}
          </Txt>
          <Tap role="button" hitSlop={10} onPress={isOwner ? edit : report}>
            <Txt size={14} color={isOwner ? colors.accent : colors.faint}>
              {isOwner ? '编辑' : '举报'}
            </Txt>
          </Tap>
        </View>
        <Txt size={12} color={colors.faint}>{`ID:${creator?.id ?? ''} | 心愿大厅`}</Txt>
        <Tap role="button" onPress={showFollowers} style={s.followers}>
          {userList.slice(0, 3).map(({ id, portrait }, at) => (
            <View key={id} style={[s.face, at > 0 && s.behind, { zIndex: -at }]}>
              <Img src={portrait} width={18} height={18} radius={9} placeholder="images/avatar_default.png" />
            </View>
          ))}
          <Txt size={12} color={colors.muted}>
            {`关注 ${(followNum ?? 0) > 99 ? '99+' : (followNum ?? '…')}`}
          </Txt>
        </Tap>
      </View>
    </View>
  );
}

/** Managers that a room can have. In wish auctions its owner counts as one. */
const MOST = { chat: 6, play: 13 };

function Managers({ card: { chat, room, managers, isOwner }, route }: CardProps & { route: Route }) {
  useRedraw(room.auction?.guestController);
  const { creator } = room.roomInfo;
  const [owners, most] = chat ? [0, MOST.chat] : [1, MOST.play];
  const appoint = () => {
    route.close();
    showHostList(room);
  };
  return (
    <>
      <View style={s.count}>
        <Txt size={14} weight={600} color={colors.ink}>
          {`管理员 ${managers.length + owners}`}
          <Txt size={14} color={colors.faint}>{`/${most}`}</Txt>
        </Txt>
        {isOwner && !chat && (
          <Tap role="button" hitSlop={12} onPress={appoint}>
            <Txt size={14} color={colors.faint}>
              {'设置 >'}
            </Txt>
          </Tap>
        )}
      </View>
      <Strip contentContainerStyle={s.people}>
        {creator && <Manager room={room} user={creator} rank="房主" />}
        {managers.map((user) => (
          <Manager key={user.id} room={room} user={user} rank={chat ? '管理' : '主持'} />
        ))}
      </Strip>
    </>
  );
}

function Manager({ room, user, rank }: { room: RoomController; user: UserInfo; rank: string }) {
  const open = () => showUserModal(user, room.roomInfo, { fromPage: 'chat_room' });
  return (
    <Tap role="button" aria-label={`${rank}${user.nick}`} onPress={open} style={s.person}>
      <Img src={user.portrait} width={46} height={46} radius={23} placeholder="images/avatar_default.png" />
      <Gradient colors={rank === '房主' ? gradients.accent : gradients.blue} style={s.rank}>
        <Txt size={10} weight={500} color={colors.white}>
          {rank}
        </Txt>
      </Gradient>
    </Tap>
  );
}

function FollowButton({ card: { follow, postAttentionRoom } }: CardProps) {
  useRedraw(follow);
  const { attentionStatus: isFollowing } = follow;
  return (
    <JhButton
      text={isFollowing ? '取消关注' : '关注'}
      kind={isFollowing ? 'quiet' : 'main'}
      act={follow.following}
      onPressed={postAttentionRoom}
      style={s.button}
    />
  );
}

const s = sheet({
  panel: { paddingTop: 18 },
  about: { paddingHorizontal: 16, gap: 12, flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1, gap: 6 },
  name: { gap: 8, flexDirection: 'row', alignItems: 'center' },
  shrinking: { flexShrink: 1 },
  filling: { flexGrow: 1 },
  clear: { backgroundColor: 'transparent' },
  followers: {
    alignSelf: 'flex-start',
    height: 26,
    paddingHorizontal: 10,
    borderRadius: 13,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.ground,
  },
  face: { marginRight: 4, padding: 1, borderRadius: 12, backgroundColor: colors.card },
  behind: { marginLeft: -10 },
  count: { marginTop: 20, paddingHorizontal: 16, flexDirection: 'row', justifyContent: 'space-between' },
  people: { paddingHorizontal: 16, paddingVertical: 10, gap: 14 },
  person: { height: 54, alignItems: 'center' },
  rank: { position: 'absolute', bottom: 0, paddingHorizontal: 6, paddingVertical: 1, borderRadius: 8 },
  button: { marginTop: 12, marginHorizontal: 16 },
});
