import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { registry } from '#/base/controller';
import { jumpUtil } from '#/components/open_person';
import { AlbumUserInfoController } from '#/components/photo_view/album_user_info_controller';
import { isLive, isSeenLive, presenceOf } from '#/components/presence';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { sayHello } from '#/features/greetings/greet';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { Dadavav } from '#/model/dadavav';
import { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

// What the user can do with a person in the list of people nearby. `position`: of the person's card in the list.

const HERE = 'recommend';

/** Where the button stands: on the card, or beside the photos. */
type Place = typeof HERE | 'photo';

/** Greets a user. The user's buttons show that it is under way. */
export const greetings = new Act(
  async (user: UserInfo, position: number, words: string, place: Place) => {
    const { id, token } = user;
    const outcome = await sayHello(id, { words, source: HERE, token });
    if (!outcome) return;
    if (outcome !== 'unsaid') user.isLike = 1;
    if (outcome === 'said') showToastWidget('打招呼成功');
    const success = outcome === 'said' ? 1 : 0;
    maidianApi.upload('like_callback_successful', 'visit', { position: place, to_uid: String(id), success });
    track(user, position, 'like');
  },
  { to: ({ id }) => id },
);

/** The button of a card: greets, or opens the chat with a user who was greeted. */
export function greetOrWrite(user: UserInfo, position: number) {
  const { sayHiABTest, sayHiShowVideoIcon } = DorvZTConfigManager.instance;
  const isGreeted = user.isLike !== 0;
  maidianApi.upload(isGreeted ? 'homepagev2_sendmessage' : 'homepagev2_sayhi', 'click');
  withPhone('strangerlike', () => {
    if (sayHiABTest) return askForWords(user, position, HERE, sayHiShowVideoIcon !== 0);
    if (!isGreeted) return greetings.run(user, position, '', HERE);
    void jumpUtil.jumpToImScreenPage(user, { fromPage: HERE, token: user.token });
    track(user, position, 'message');
  });
}

const askForWords = (user: UserInfo, position: number, place: Place, showVideoIcon = false) =>
  jumpUtil.jumpToHalfImScreenPage(user, HERE, {
    showVideoIcon,
    function: (words) => greetings.run(user, position, words, place),
  });

/** Enters the room where the person is live, or else opens their page. */
export async function openPerson(user: UserInfo, position: number) {
  track(user, position, 'info');
  const { token } = user;
  if (!isSeenLive(user)) return void jumpUtil.jumpToUserDataPage(user, { fromPage: HERE, enter: HERE, token });
  const { roomId, liveId, roomType } = user.liveinfo ?? {};
  const room = new RoomInfo({ roomId, liveId, roomType });
  await jumpToRoom(room, HERE, { token, actionToken: token });
  maidianApi.upload('homepagev2_jinfang', 'click', { position });
}

/** Those of the latest moment, or else of the profile. */
export function latestPhotosOf({ albums, feed }: UserInfo): readonly string[] {
  const latest = shown(feed?.albums);
  return latest.length ? latest : shown(albums);
}

const shown = (photos: readonly (string | undefined)[] = []) => [...new Set(photos.flatMap((photo) => photo || []))];

/** `className` is that of the small pictures from which the photos fly. */
export function openPhotos(user: UserInfo, position: number, index: number, className: string) {
  const me = Dadavav.instance.currentLogonUser?.id;
  if (me && user.id > 0 && user.id !== me) void friendAction.addVisitorsRecords([user.id], 'E');
  jumpUtil.jumpToExtendedPhotoView({
    photos: latestPhotosOf(user),
    index,
    position,
    className,
    user,
    onUser: () => void jumpUtil.jumpToUserDataPage(user, { fromPage: 'photo', enter: 'photo' }),
    onFollow: () => void registry.find(AlbumUserInfoController)?.followUser(),
    onSayHi: () =>
      withPhone('strangerlike', () =>
        DorvZTConfigManager.instance.sayHiABTest
          ? askForWords(user, position, 'photo')
          : greetings.run(user, position, '', 'photo'),
      ),
    onSendMsg() {
      void jumpUtil.jumpToHalfImScreenPage(user, 'photo');
      track(user, position, 'message');
    },
  });
  track(user, position, 'photo');
  maidianApi.upload('homepagev2_image', 'click');
}

function track(user: UserInfo, position: number, region: 'info' | 'photo' | 'message' | 'like') {
  const presence = { 在线: 'online', 刚刚在线: 'just_online' }[presenceOf(user)] ?? 'offline';
  maidianApi.upload('first_click_stranger', 'click', {
    uid: String(user.id),
    tab_key: HERE,
    position: String(position + 1),
    status: isLive(user) ? 'blind_date' : presence,
    region,
    distance: user.distance,
    token: user.token,
  });
}
