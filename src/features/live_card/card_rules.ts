import { colors } from '#/base/theme';
import { type KindTag, lookOf } from '#/components/kind_looks';
import { Gender } from '#/model/gender';
import type { RoomInfo } from '#/model/room';
import { RoomScene } from '#/model/room_scene';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { getCharmHostTagLabel } from '#/utils/user_texts';

/** What a room's card tells, by the room's record alone. */

/** Guests ask for songs there. */
export const isSongRoom = ({ plugin, roomType }: RoomInfo) => plugin === 'song' && lookOf(roomType).card === 'seats';

export interface Face {
  person?: UserInfo;
  /** Of a guest of the other sex: whether they have company or wait for it. */
  state?: '相亲中' | '虚位以待';
}

/** Whom the card of a room for three shows: the guest of the other sex, then (to women only) the other guest, then the host. */
export function faceOf(room: RoomInfo, gender = Gender.male): Face {
  const { female, male, creator } = room;
  const [other, same] = gender === Gender.male ? [female, male] : [male, female];
  if (other) return { person: other, state: same ? '相亲中' : '虚位以待' };
  return { person: (gender === Gender.female && same) || creator };
}

/** The side of the picture that fills a card's upper half, in design units. */
export const COVER = 171;

/** That picture. Cards of voice and chat rooms have none. */
export function coverOf(room: RoomInfo, gender?: Gender): string | undefined {
  const { card } = lookOf(room.roomType);
  if (card === 'seats') return room.showRoomPic;
  return card === 'person' ? faceOf(room, gender).person?.portrait : undefined;
}

/** Whom the statistics count as shown: nobody, if the user's gender isn't known. */
export function countedFace({ female, male, creator }: RoomInfo, gender = Gender.unknown): UserInfo | undefined {
  if (gender === Gender.unknown) return;
  return (gender === Gender.female && male) || female || creator;
}

/** The first guests of a room, at most `most`. */
export const seatedIn = ({ linkUser }: RoomInfo, most: number) => Object.values(linkUser ?? {}).slice(0, most);

const official: KindTag = { picture: 'images/live_card_official.png', width: 49 };
const birthday: KindTag = { picture: 'images/live_card_birthday_tag.png', width: 83 };
const weeklyStar: KindTag = { picture: 'images/live_card_weekly_star.png', width: 83, text: '周星王者' };

/** The one tag that tells most about a room. */
export function kindTagOf(room: RoomInfo): KindTag | undefined {
  const { kind, roomType, isOfficial, showFlag, roomTag } = room;
  if (isOfficial === 1) return official;
  if (showFlag?.roomScene === RoomScene.birthday) return birthday;
  const { tag, songTag } = lookOf(roomType);
  if (kind.hasOwnName && roomTag?.[0]?.url) return { picture: roomTag[0].url };
  if (kind.hasMatchmaker && showFlag?.weekStar === 1) return weeklyStar;
  return (isSongRoom(room) && songTag) || tag;
}

interface HostTag {
  text: string;
  color: string;
  picture?: string;
}

const lists: Record<number, [color: string, icon: string] | undefined> = {
  0: [colors.bronze, 'brown'],
  1: [colors.amber, 'yellow'],
};

/** A host's place among the first ten of last week, or else that the host is new. */
export function hostTagOf(host: UserInfo): HostTag | undefined {
  const rank = host.lastWeeklyGiftRank;
  const place = getCharmHostTagLabel(host, rank);
  if (place) {
    const [color, icon] = lists[rank?.receiveListType ?? -1] ?? [colors.night, 'black'];
    return { text: place, color, picture: `images/${icon}_rank_icon.png` };
  }
  if (host.userFlag & UserFlag.newHost)
    return { text: host.gender === Gender.male ? '新月老' : '新红娘', color: colors.good };
}

/** The host's name with the title, which many hosts have in their names already. */
export function hostTitleOf({ gender, nick }: UserInfo): string {
  const title = gender === Gender.female ? '红娘' : '月老';
  return nick.startsWith(title) ? nick : title + nick;
}
