import type { LiveDatingStatusModel } from '#/model/dating_hall';
import type { RoomType } from '#/model/room_kind';

/** The forms of the page, for rooms with three seats and for larger ones. */
export type OpenRoomType = 'THREE' | 'SEVEN';

/** One of the rooms that the form offers. */
export interface OwnRoom {
  name: string;
  type: RoomType;
  /** Where the server tells which kinds can be opened. */
  status: keyof InstanceType<typeof LiveDatingStatusModel>;
  /** Not offered while the server hasn't told. */
  onlyIfTold?: boolean;
  /** The singers can be asked for songs. */
  hasSongs?: boolean;
  /** It can be shared. */
  hasShare?: boolean;
  /** Its host gives it a title, or a picture. */
  hasTitle?: boolean;
  hasCover?: boolean;
  /** The host isn't seen in it. */
  isVoiceOnly?: boolean;
}

export const kinds = {
  live: { name: '普通相亲', type: 'LIVE', status: 'live', hasShare: true },
  private: { name: '专属相亲', type: 'PRIVATE', status: 'private' },
  privateVoice: { name: '专属语音', type: 'PRIVATEVOICE', status: 'privateVoice', onlyIfTold: true, isVoiceOnly: true },
  friends: { name: '七人交友', type: 'SEVENROOM', status: 'sevenRoom' },
  games: { name: '七人游戏', type: 'SEVENFRIEND', status: 'sevenFriend' },
  voice: { name: '七人语音', type: 'VOICE', status: 'voice', onlyIfTold: true, isVoiceOnly: true, hasTitle: true },
  angels: { name: '天使场', type: 'ANGEL', status: 'angel' },
  wishes: { name: '心愿大厅', type: 'ROOMPLAY', status: 'play', hasCover: true },
  songs: { name: '点歌厅', type: 'SEVENFRIEND', status: 'sevenFriend', hasSongs: true },
} satisfies Record<string, OwnRoom>;

const forms: Record<OpenRoomType, readonly OwnRoom[]> = {
  THREE: [kinds.live, kinds.private, kinds.privateVoice],
  SEVEN: [kinds.friends, kinds.games, kinds.voice, kinds.angels, kinds.wishes, kinds.songs],
};

interface Circumstances {
  status?: LiveDatingStatusModel;
  hasSongs: boolean;
  /** Nothing that earns money is shown. */
  isHidden: boolean;
}

export const kindsOffered = (form: OpenRoomType, { status, hasSongs, isHidden }: Circumstances): readonly OwnRoom[] =>
  forms[form].filter(
    (kind) =>
      (status ? status[kind.status] !== 0 : !kind.onlyIfTold) &&
      (!kind.hasSongs || hasSongs) &&
      (form !== 'THREE' || !isHidden || kind === kinds.live),
  );
