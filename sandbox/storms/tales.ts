import type { OwnKind } from './phone';

/** Who does which of the deeds, and about whom, by their places among `NAMES`. For so many seconds nobody does the next. */
export type Step = readonly [who: number, deed: string, whom: number, seconds: number, kind?: OwnKind];

const [HOST, MAN, WOMAN] = [0, 1, 2];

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
