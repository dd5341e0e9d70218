/**
 * How the app looks. `?lab=gallery` shows its parts, and `biome.look.grit` finds views that go their own way.
 *
 * - A colour is taken for its role, not for its shade. Only what means something that nothing else does has a colour of
 *   its own, and drawn pictures. Pink invites, so what can't be undone is red.
 * - Pages made of cards stand on `ground`; lists and texts that fill the page stand on `card`.
 * - `JhButton` is every button with words: one `main` at most is in sight, `quiet` ones stand beside it, `soft` ones in
 *   the rows of a list. Alone it is 260 wide; at the foot of a page it stands in a `PageFoot`.
 * - What is chosen among others has words in `accent` on `blush`; only over pictures and in rooms it is all `accent`.
 * - `showConfirmDialog` asks every question. What changes nothing stands at the left.
 * - `SheetHead` heads a sheet, `CommonHeaderWidget` a page. Rooms share `LeaveButton` and `DeviceSwitch`.
 */

export const colors = {
  /** Words: what counts, what explains it, what can be passed over. */
  ink: '#2b1a33',
  muted: '#62546d',
  faint: '#756c82',
  /** Words and icons on a colour. */
  white: '#ffffff',

  /** A page, what lies on it, and what parts its rows. */
  ground: '#f7f5fa',
  card: '#ffffff',
  line: 'rgba(43, 26, 51, 0.08)',
  /** What can't be used now; the edge of what is empty. */
  off: '#ddd8e3',

  /** What wants to be tapped or is chosen; softer beside it, and the tint behind its words. */
  accent: '#df2464',
  accentSoft: '#ff7aa2',
  blush: '#fff0f4',

  /** What can't be undone, or went wrong. */
  danger: '#d92d27',
  /** Online, done, allowed. */
  good: '#0b874a',
  link: '#576b95',

  man: '#25d2ec',
  woman: '#fba0bf',
  /** Rewards and warnings; behind their words. */
  amber: '#ca4f05',
  cream: '#fff4e6',
  /** Nobility and VIP: on dark grounds, and the words on gold. */
  gold: '#ffe2a8',
  bronze: '#7a4312',
  /** How close two are. */
  violet: '#6f58e8',

  /** The colours by which users know these ways to pay. */
  aliPay: '#119fe9',
  weChat: '#52b046',

  /** Rooms: behind everything, and the panels over it. */
  night: '#1a0f22',
  dusk: '#2e1f4a',
  /** On them and on pictures: words that explain, words and edges that can be passed over, panes. */
  pale: 'rgba(255, 255, 255, 0.75)',
  dim: 'rgba(255, 255, 255, 0.45)',
  glass: 'rgba(255, 255, 255, 0.14)',
  /** Over pictures, so that white words can be read. */
  shade: 'rgba(26, 15, 34, 0.5)',
};

/** From the left or from above. */
export const gradients = {
  accent: ['#e02272', '#e0265c'],
  festive: ['#e8472f', '#d9283c'],
  amber: ['#e8650e', '#d14905'],
  gold: ['#ffe9b0', '#ffc861'],
  violet: ['#7d66ee', '#6a52ea'],
  blue: ['#4475ea', '#3a6ae0'],
  rose: ['#ffb0ca', '#fb83ac'],
  dusk: ['#54376f', '#302048'],
  dawn: ['#ffe3ec', '#ffffff'],
  /** The light at the top of pages and cards: it ends in their ground. */
  sky: ['#ffdfe9', '#f8ecfb', 'rgba(248, 236, 251, 0)'],
  off: ['#d9d4df', '#c9c3d1'],
  /** The lower edge of a picture, below white words; of a list that goes on. */
  shade: ['rgba(26, 15, 34, 0)', 'rgba(26, 15, 34, 0.65)'],
  fade: ['rgba(255, 255, 255, 0)', '#ffffff'],
};

/** Behind the tabs of the home page, from above. */
export const homeGround = ['#ffdfe9', '#f8ecfb', colors.ground, colors.ground, colors.ground];

/** Light falls from above: cards lie close to the page, floating things further off. */
export const shadows = {
  card: '0 4px 14px rgba(120, 60, 120, 0.08)',
  float: '0 6px 24px rgba(120, 60, 120, 0.16)',
};

/** Small tags: dark words on a tint, as white ones on a bright colour can't be read. */
export const tags = {
  man: { ground: '#dcf4fa', ink: '#0b6f85' },
  woman: { ground: '#ffe3ec', ink: '#bf2459' },
  plain: { ground: '#ffefcf', ink: '#855600' },
};

export type Tag = (typeof tags)[keyof typeof tags];

/** The first three of a ranking. */
export const metals = ['#ffc861', '#cfd7e8', '#ea9d73'] as const;

/** Text sizes in design units. Badges have 10; numbers that are pictures are larger than 30. */
export const sizes = { badge: 10, note: 12, label: 14, body: 16, heading: 18, title: 20, large: 24, huge: 30 };

/** Corners in design units. Buttons and tags are round at their ends. */
export const corners = { tag: 4, tile: 8, field: 12, card: 16, sheet: 20 };
