import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { type RecommendResponse, recommendAction } from '#/api/recommend_action';
import { emiter } from '#/base/events';
import { nav, useBack } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { PagedList } from '#/base/views/paged_list';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showSmartDrawer } from '#/components/smart_drawer';
import type { BannerModel } from '#/model/entrance';
import { type RecommendLiveRoom, RoomInfo } from '#/model/room';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { getAge, getProvince } from '#/utils/user_texts';
import { jumpToRoom } from './jump_to_room';

declare module '#/base/events' {
  interface AppEvents {
    /** Asks the page of the room to open the panel with other rooms. */
    'show-recommend-wrap': undefined;
  }
}

const IN_A_ROOM = 1;
const WAY = 'guess_room';

export const roomsBeside = (room: RoomInfo) => recommendAction.doGetRecommendList(IN_A_ROOM, { roomInfo: room });

interface PanelProps {
  room: RoomInfo;
  /** Handles the back key while the panel is open. */
  onBack: () => boolean;
}

/** Opens the panel "为你推荐" with other live rooms. */
export function showRecommendedRooms({ onClose, ...props }: PanelProps & { onClose: () => void }) {
  maidianApi.upload('room_sidebar_show', 'visit', { token: props.room.token });
  void showSmartDrawer(<LiveRoomRecommend {...props} />, { callback: (isOpen) => isOpen || onClose() });
}

/** The button at the edge of a room that opens the panel. */
export const LiveRoomRecommendBtn = () => (
  <Tap guard role="button" aria-label="为你推荐" onPress={() => emiter.emit('show-recommend-wrap')}>
    <Img src="images/live_room_recommend_btn.png" width={32} height={67} style={s.clear} />
  </Tap>
);

function LiveRoomRecommend({ room, onBack }: PanelProps) {
  useBack((byTouch) => !byTouch && onBack());
  const [found, setFound] = useState<RecommendResponse>();
  useEffect(() => void roomsBeside(room).then((answer) => answer.errorCode === 0 && setFound(answer)), [room]);
  const { bannerList = [], roomList = [] } = found ?? {};
  return (
    <PagedList
      data={roomList}
      columns={2}
      row={(other, index) => <LiveRoomRecommendCard room={other} index={index} />}
      header={
        <View style={s.head}>
          {bannerList.length > 0 && <Banners banners={bannerList} />}
          <Txt size={14} weight={600} color={colors.white}>
            为你推荐
          </Txt>
        </View>
      }
      footer={<View style={s.foot} />}
      style={s.panel}
    />
  );
}

const Banners = ({ banners }: { banners: readonly BannerModel[] }) => (
  <Carousel loop dots style={s.banners}>
    {banners.map((banner) => (
      <Tap key={banner.picUrl} sinks guard role="button" aria-label={banner.title} onPress={() => open(banner)}>
        <Img src={banner.picUrl} width={268} radius={4} placeholder="images/banner_default.png" style={s.banner} />
      </Tap>
    ))}
  </Carousel>
);

function open({ jumpUrl, title, type }: BannerModel) {
  nav.pop();
  void nav.push('/banner_activity', { banner_activity_url: jumpUrl, title, type });
  maidianApi.upload('sedebar_banner_click', 'click', { title });
}

interface CardProps {
  room: RecommendLiveRoom;
  index: number;
}

function LiveRoomRecommendCard({ room: { owner, user, token }, index }: CardProps) {
  const { roomId, liveId, roomType } = user.liveinfo ?? {};
  const [actionToken] = useState(() => ActionTokenUtil.getRoomActionToken(WAY));
  useEffect(() => {
    const about = { position: String(index), live_id: liveId, room_id: roomId, owner_uid: String(owner), token };
    maidianApi.upload('room_sidebar_card', 'visit', { ...about, new_action_token: actionToken });
  }, [index, liveId, roomId, owner, token, actionToken]);

  const enter = async () => {
    await jumpToRoom(new RoomInfo({ roomId, liveId, roomType }), WAY, { actionToken });
    maidianApi.upload('room_sidebar_click', 'click', {
      'position ': String(index + 1), // the server's key has the space
      uid: String(user.id),
      live_id: liveId,
      owner_uid: String(owner),
      token,
    });
  };
  return (
    <Tap
      sinks
      guard
      role="button"
      aria-label={`${user.nick}的直播间`}
      onPress={enter}
      style={[s.card, index % 2 === 0 && s.first]}
    >
      <Img src={user.portrait} width={130} height={163} placeholder="images/avatar_default.png" />
      <Gradient colors={gradients.shade} direction="down" style={s.below}>
        <Txt size={10} color={colors.white} lines={1}>
          {user.nick}
        </Txt>
        <Txt size={14} weight={500} color={colors.white} lines={1}>
          {getAge(user.age)}·{getProvince(user.location)}
        </Txt>
      </Gradient>
    </Tap>
  );
}

const s = {
  ...sheet({
    clear: { backgroundColor: 'transparent' },
    panel: { flex: 1, backgroundColor: colors.night },
    banners: { width: 268, height: 69, marginBottom: 14 },
    /** The image server scales pictures by their width. */
    banner: { aspectRatio: 268 / 69 },
    card: { width: 130, height: 163, marginLeft: 4, marginBottom: 8, borderRadius: 8, overflow: 'hidden' },
    first: { marginLeft: 12 },
    below: {
      position: 'absolute',
      left: 0,
      right: 0,
      bottom: 0,
      height: 65,
      paddingHorizontal: 8,
      paddingBottom: 7,
      justifyContent: 'flex-end',
      gap: 1,
    },
  }),
  head: { paddingTop: screen.top + w(14), paddingLeft: w(12), paddingBottom: w(12) },
  foot: { height: screen.bottom + w(6) },
};
