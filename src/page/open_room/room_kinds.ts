import type { LiveDatingStatusModel } from '#/model/dating_hall';

/** The forms of the page, for rooms with three seats and for larger ones. */
export type OpenRoomType = 'THREE' | 'SEVEN';

export interface RoomKind {
  name: string;
  /** As the server calls it. */
  type: string;
  /** Where the server tells which kinds can be opened. */
  status: keyof InstanceType<typeof LiveDatingStatusModel>;
  /** Not offered while the server hasn't told. */
  onlyIfTold?: boolean;
  /** The singers can be asked for songs. */
  hasSongs?: boolean;
}

export const kinds = {
  live: { name: '普通相亲', type: 'LIVE', status: 'live' },
  private: { name: '专属相亲', type: 'PRIVATE', status: 'private' },
  privateVoice: { name: '专属语音', type: 'PRIVATEVOICE', status: 'privateVoice', onlyIfTold: true },
  friends: { name: '七人交友', type: 'SEVENROOM', status: 'sevenRoom' },
  games: { name: '七人游戏', type: 'SEVENFRIEND', status: 'sevenFriend' },
  voice: { name: '七人语音', type: 'VOICE', status: 'voice', onlyIfTold: true },
  angels: { name: '天使场', type: 'ANGEL', status: 'angel' },
  wishes: { name: '心愿大厅', type: 'ROOMPLAY', status: 'play' },
  songs: { name: '点歌厅', type: 'SEVENFRIEND', status: 'sevenFriend', hasSongs: true },
} satisfies Record<string, RoomKind>;

const forms: Record<OpenRoomType, readonly RoomKind[]> = {
  THREE: [kinds.live, kinds.private, kinds.privateVoice],
  SEVEN: [kinds.friends, kinds.games, kinds.voice, kinds.angels, kinds.wishes, kinds.songs],
};

interface Circumstances {
  status?: LiveDatingStatusModel;
  hasSongs: boolean;
  /** Nothing that earns money is shown. */
  isHidden: boolean;
}

export const kindsOffered = (form: OpenRoomType, { status, hasSongs, isHidden }: Circumstances): readonly RoomKind[] =>
  forms[form].filter(
    (kind) =>
      (status ? status[kind.status] !== 0 : !kind.onlyIfTold) &&
      (!kind.hasSongs || hasSongs) &&
      (form !== 'THREE' || !isHidden || kind === kinds.live),
  );
