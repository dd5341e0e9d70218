import type { OwnKind } from './phone';

/** Who does which of the deeds, and about whom, by their places among `NAMES`. For so many seconds nobody does the next. */
export type Step = readonly [who: number, deed: string, whom: number, seconds: number, kind?: OwnKind];

/** The last one stands for the club that they are all in. */
const [HOST, MAN, WOMAN, CLUB] = [0, 1, 2, 3];

const meetIn = (kind: OwnKind): Step[] => [
  [HOST, 'opens a room', MAN, 6, kind],
  [MAN, 'enters the room', HOST, 3],
  [WOMAN, 'enters the room', HOST, 3],
];
const comeToMic: Step[] = [
  [MAN, 'asks for the mic', HOST, 6],
  [WOMAN, 'asks for the mic', HOST, 6],
];

/** Evenings that are told with a break at each moment. */
export const TALES: Record<string, readonly Step[]> = {
  'his call': [
    [MAN, 'calls', WOMAN, 30],
    [WOMAN, 'hangs up', MAN, 4],
  ],
  'her call': [
    [WOMAN, 'calls', MAN, 30],
    [MAN, 'hangs up', WOMAN, 4],
  ],
  date: [...meetIn('live'), ...comeToMic, [MAN, 'wants a date', WOMAN, 75], [MAN, 'hangs up', WOMAN, 4]],
  'private room': [
    ...meetIn('live'),
    ...comeToMic,
    [HOST, 'wants a private room', MAN, 75],
    [MAN, 'leaves the mic', HOST, 6],
    [HOST, 'closes the room', MAN, 3],
  ],
  'date that the host wants': [
    ...meetIn('live'),
    ...comeToMic,
    [HOST, 'wants a date', WOMAN, 75],
    [MAN, 'hangs up', WOMAN, 4],
  ],
  'private room from the hall': [
    [HOST, 'opens a room', MAN, 6, 'private'],
    [MAN, 'enters the room', HOST, 75],
    [MAN, 'leaves the mic', HOST, 6],
    [HOST, 'closes the room', MAN, 3],
  ],
  'private room for voices': [
    [HOST, 'opens a room', MAN, 6, 'privateVoice'],
    [MAN, 'enters the room', HOST, 75],
    [MAN, 'leaves the mic', HOST, 6],
    [HOST, 'closes the room', MAN, 3],
  ],
  'private room for three': [
    [HOST, 'opens a room', MAN, 6, 'private'],
    [MAN, 'enters the room', HOST, 20],
    [WOMAN, 'enters the room', HOST, 20],
    [HOST, 'takes somebody off the mic', MAN, 6],
    [WOMAN, 'leaves the mic', HOST, 6],
  ],
  'call to a visitor': [
    [HOST, 'opens a room', MAN, 6, 'live'],
    [MAN, 'enters the room', HOST, 3],
    [WOMAN, 'calls', MAN, 30],
    [MAN, 'gives a rose', WOMAN, 35],
    [MAN, 'hangs up', WOMAN, 6],
  ],
  'mic again': [
    ...meetIn('live'),
    ...comeToMic,
    [MAN, 'leaves the mic', HOST, 6],
    [MAN, 'asks for the mic', HOST, 8],
    [HOST, 'takes somebody off the mic', MAN, 6],
    [HOST, 'invites', MAN, 12],
  ],
  'another kind of room': [
    ...meetIn('live'),
    ...comeToMic,
    [HOST, 'closes the room', MAN, 3],
    [HOST, 'goes home', MAN, 1],
    [HOST, 'opens a room', MAN, 6, 'private'],
    [MAN, 'goes home', HOST, 1],
    [MAN, 'enters the room', HOST, 40],
  ],
  chat: [
    [MAN, 'writes', WOMAN, 3],
    [WOMAN, 'writes', MAN, 3],
    [MAN, 'sends a photo', WOMAN, 3],
    [MAN, 'gives a rose in a chat', WOMAN, 3],
    [MAN, 'gives a rose out of the backpack', WOMAN, 3],
    [MAN, 'closes a chat', WOMAN, 1],
    [WOMAN, 'writes', MAN, 3],
    [MAN, 'writes', WOMAN, 3],
  ],
  voices: [
    [MAN, 'says something', WOMAN, 3],
    [WOMAN, 'says something', MAN, 3],
    [WOMAN, 'says something', CLUB, 3],
    [MAN, 'writes', CLUB, 3],
    [MAN, 'closes a chat', WOMAN, 1],
    [WOMAN, 'says something', MAN, 3],
  ],
  moments: [
    [WOMAN, 'posts a moment', MAN, 4],
    [MAN, 'likes a moment', WOMAN, 3],
    [MAN, 'comments on a moment', WOMAN, 3],
    [WOMAN, 'answers a comment', MAN, 4],
  ],
  money: [
    [MAN, 'buys diamonds', WOMAN, 5],
    [MAN, 'buys a membership', WOMAN, 5],
    [MAN, 'turns earnings into diamonds', WOMAN, 3],
    [MAN, 'has earnings paid out', WOMAN, 3],
  ],
  greeting: [
    [MAN, 'likes a marriage card', WOMAN, 5],
    [WOMAN, 'writes', MAN, 3],
    [WOMAN, 'likes a marriage card', MAN, 5],
    [MAN, 'writes', WOMAN, 3],
  ],
  blocking: [
    [MAN, 'writes', WOMAN, 3],
    [WOMAN, 'writes', MAN, 3],
    [WOMAN, 'blocks whom he writes to, or takes it back', MAN, 3],
    [WOMAN, 'blocks whom he writes to, or takes it back', MAN, 3],
    [MAN, 'writes', WOMAN, 3],
  ],
  'close friends': [
    ...meetIn('live'),
    ...comeToMic,
    [MAN, 'becomes a close friend', WOMAN, 4],
    [WOMAN, 'gives a rose', HOST, 3],
    [WOMAN, 'gives a friendship up', MAN, 4],
  ],
  membership: [
    ...meetIn('live'),
    [MAN, 'becomes a member with her', HOST, 6],
    [HOST, 'invites', MAN, 8],
    [MAN, 'leaves the mic', HOST, 4],
  ],
  invitation: [
    ...meetIn('live'),
    [HOST, 'invites', MAN, 8],
    [HOST, 'invites', WOMAN, 8],
    [HOST, 'takes somebody off the mic', MAN, 4],
    [MAN, 'leaves the room', HOST, 3],
    [HOST, 'closes the room', WOMAN, 4],
  ],
  'red packets': [
    ...meetIn('friends'),
    ...comeToMic,
    [MAN, 'gives a red packet', WOMAN, 4],
    [HOST, 'gives a red packet', WOMAN, 4],
    [WOMAN, 'gives a rose', MAN, 4],
    [HOST, 'closes the room', MAN, 4],
  ],
  angels: [
    ...meetIn('angels'),
    ...comeToMic,
    [HOST, 'begins or ends the game of angels', MAN, 5],
    [MAN, 'gives a rose', WOMAN, 4],
    [HOST, 'begins or ends the game of angels', MAN, 5],
  ],
  karaoke: [
    [HOST, 'opens a room for friends', MAN, 6],
    [MAN, 'enters the room', HOST, 3],
    [WOMAN, 'enters the room', HOST, 3],
    [MAN, 'comes to the mic among friends, or leaves it', HOST, 6],
    [MAN, 'chooses a song', HOST, 8],
    [MAN, 'ends the song', HOST, 5],
    [MAN, 'comes to the mic among friends, or leaves it', HOST, 5],
    [MAN, 'leaves his friends', HOST, 4],
  ],
  match: [
    [MAN, 'looks for a match', WOMAN, 1],
    [WOMAN, 'looks for a match', MAN, 20],
  ],
  club: [
    [MAN, 'joins the club, or leaves it', HOST, 4],
    [WOMAN, 'writes', CLUB, 3],
    [MAN, 'writes', CLUB, 3],
    [MAN, 'gives a rose in a chat', CLUB, 3],
    [MAN, 'joins the club, or leaves it', HOST, 4],
  ],
  'club owner': [
    [MAN, 'asks to join the club', HOST, 2],
    [WOMAN, 'asks to join the club', HOST, 3],
    [HOST, 'lets people into the club', MAN, 5],
    [HOST, 'lets people into the club', MAN, 5],
    [HOST, 'throws somebody out of the club', WOMAN, 4],
  ],
  crossing: [
    [MAN, 'writes', WOMAN, 2],
    [WOMAN, 'writes', MAN, 2],
    [MAN, 'writes', WOMAN, 0.1],
    [WOMAN, 'sends a photo', MAN, 0.1],
    [MAN, 'says something', WOMAN, 0.1],
    [WOMAN, 'writes', MAN, 0.1],
    [MAN, 'writes', WOMAN, 4],
  ],
  auction: [
    ...meetIn('wishes'),
    [MAN, 'asks for the wish seat, or thinks better of it', HOST, 8],
    [WOMAN, 'bids', MAN, 4],
    [HOST, 'ends the round', MAN, 6],
  ],
  songs: [
    ...meetIn('songs'),
    [MAN, 'asks for the mic', HOST, 8],
    [WOMAN, 'pays for a song', MAN, 4],
    [HOST, 'begins or ends a song', MAN, 8],
    [HOST, 'begins or ends a song', MAN, 4],
  ],
};
