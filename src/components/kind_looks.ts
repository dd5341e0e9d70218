import { gradients } from '#/base/theme';
import type { RoomType } from '#/model/room_kind';

/** The mark of a room on the portraits of users who are live in it. */
export interface Onlive {
  label: string;
  colors: readonly string[];
  svga: string;
  ground: string;
  /** The same for the newer home page. */
  newGround: string;
}

/** The tag of a card. */
export interface KindTag {
  picture: string;
  width?: number;
  /** Written on the picture. Without it, the picture has its words in it. */
  text?: string;
}

/** What a user who is live there is doing, in the words of each list of people. */
interface Doing {
  /** In the list of people whom a host can invite. */
  invited?: string;
  followed?: string;
  friend?: string;
  nearby?: string;
  /** On the user's own page. */
  page?: string;
}

interface KindLook {
  onlive?: Onlive;
  /** What its card shows: the people, the room's picture above the guests, or a view of its own. */
  card: 'person' | 'seats' | 'voice' | 'karaoke';
  tag?: KindTag;
  /** The tag while guests ask for songs there. */
  songTag?: KindTag;
  /** An invitation to it and the answers. Without words it is one to a date. */
  invitation?: readonly [title: string, confirm: string, refuse: string];
  /** What friends read when a user joins its mic, or opens it. */
  news?: { joined: string; opened: string };
  /** The text of an invitation that slides in from the top. */
  topInvitation?: string;
  doing?: Doing;
  /** The page of the hall on which its card stands. */
  hall?: '相亲' | '专属' | '交友';
  /** The title above the switches of a guest on the mic. */
  mic: string;
  /** The button that follows the host: on the host's card, or within the strip of fans, which the host sees as well. */
  followButton?: 'white' | 'pink' | 'amongFans';
  /** Its head has little room for words. */
  isBrief?: boolean;
  /** The size of the button to the mic, beside the chat. */
  micSize?: 'small';
}

const three: Onlive = {
  label: '相亲中',
  colors: gradients.accent,
  svga: 'images/live_white.svga',
  ground: 'images/on_live_three_bg.png',
  newGround: 'images/home_blind_date.png',
};
const seven: Onlive = {
  label: '交友中',
  colors: gradients.violet,
  svga: 'images/seven_live.svga',
  ground: 'images/on_live_seven_bg.png',
  newGround: 'images/home_making_friends.png',
};
const party: Doing = { invited: '正在交友', followed: '正在交友', friend: '正在交友', nearby: '交友' };
const song: KindTag = { picture: 'images/live_card_choose_song.png', width: 65, text: '点歌厅' };
const voice = { picture: 'images/live_card_voice_tag.png', width: 83 };

const ordinary = { card: 'person', mic: '相亲连麦' } as const;

/** How each kind of room is named and shown outside of its page. */
const looks: Record<RoomType, KindLook> = {
  LIVE: {
    news: { joined: '正在视频相亲', opened: '开启了普通相亲间' },
    ...ordinary,
    onlive: three,
    hall: '相亲',
    doing: { invited: '正在相亲', followed: '正在相亲', friend: '正在相亲', nearby: '相亲', page: '相亲中' },
    followButton: 'white',
  },
  PRIVATE: {
    news: { joined: '正在专属相亲', opened: '开启了专属相亲间' },
    ...ordinary,
    onlive: three,
    hall: '专属',
    tag: { picture: 'images/live_card_private.png', width: 83, text: '专属相亲' },
    doing: {
      invited: '正在专属相亲',
      followed: '正在专属相亲',
      friend: '正在相亲',
      nearby: '专属',
      page: '专属相亲中',
    },
    followButton: 'pink',
  },
  SEVENROOM: {
    news: { joined: '正在视频交友', opened: '开启了七人交友间' },
    topInvitation: '邀请您交友',
    onlive: seven,
    hall: '交友',
    card: 'seats',
    tag: { picture: 'images/live_card_seven.png', width: 83, text: '七人交友' },
    songTag: song,
    invitation: ['邀请你参加七人交友', '开始交友', '现在没空'],
    doing: party,
    mic: '交友连麦',
    followButton: 'amongFans',
    isBrief: true,
  },
  SEVENFRIEND: {
    news: { joined: '正在视频游戏', opened: '开启了七人游戏间' },
    topInvitation: '邀请您交友',
    onlive: seven,
    hall: '交友',
    card: 'seats',
    tag: { picture: 'images/live_card_seven_game.png', width: 83, text: '七人游戏' },
    songTag: song,
    invitation: ['邀请你参加七人游戏', '开始游戏', '现在没空'],
    doing: party,
    mic: '游戏连麦',
    followButton: 'amongFans',
    micSize: 'small',
    isBrief: true,
  },
  VOICE: {
    news: { joined: '正在语音游戏', opened: '开启了七人语音间' },
    topInvitation: '邀请您交友',
    onlive: seven,
    hall: '交友',
    card: 'voice',
    tag: { ...voice, text: '七人语音' },
    invitation: ['邀请你参加七人语音', '开始交友', '现在没空'],
    doing: { friend: '正在交友', page: '语音交友中' },
    mic: '语音连麦',
    followButton: 'white',
  },
  ANGEL: {
    news: { joined: '正在参与天使场', opened: '开启了天使场' },
    topInvitation: '邀请您交友',
    onlive: seven,
    hall: '交友',
    card: 'seats',
    tag: { picture: 'images/live_card_angel_tag.png', width: 83 },
    invitation: ['邀请你参加天使场', '开始交友', '现在没空'],
    doing: { invited: '正在天使场', followed: '正在打天使', friend: '正在交友', nearby: '天使场' },
    mic: '天使连麦',
    micSize: 'small',
  },
  PRIVATEVOICE: {
    ...ordinary,
    onlive: three,
    hall: '专属',
    tag: { ...voice, text: '专属语音' },
    doing: { friend: '正在交友', page: '专属语音中' },
    mic: '专属语音',
    followButton: 'pink',
  },
  ROOMPLAY: {
    news: { joined: '正在参与心愿大厅', opened: '开启了心愿大厅' },
    ...ordinary,
    onlive: seven,
    hall: '交友',
    card: 'seats',
    tag: { picture: 'images/auciton_live_card_icon.png', width: 80 },
    invitation: ['邀请你参加心愿大厅', '开始交友', '现在没空'],
    doing: { invited: '正在心愿大厅', followed: '正在拍卖', friend: '正在拍卖', nearby: '心愿大厅' },
    followButton: 'white',
  },
  ROOMCHAT: {
    news: { joined: '正在闲聊K歌', opened: '正在闲聊K歌' },
    ...ordinary,
    onlive: { ...seven, label: '闲聊中' },
    card: 'karaoke',
    invitation: ['邀请你去闲聊K歌', '去看看', '等下再去'],
    doing: { invited: '正在K歌', followed: '正在闲聊', friend: '正在交友', nearby: '聊天', page: '闲聊K歌中' },
  },
  ROOM_COMPANY: { ...ordinary, doing: { invited: '正在小屋' } },
  CORNER: ordinary,
};

const known: ReadonlyMap<string, KindLook> = new Map(Object.entries(looks));

/** A kind that this app doesn't know looks like a date. */
export const lookOf = (roomType = ''): KindLook => known.get(roomType) ?? ordinary;
