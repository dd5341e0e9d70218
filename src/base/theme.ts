/** The app's colours: no view has others, except for pictures that it draws. */
export const colors = {
  /** Words: what counts, what explains it, what can be passed over. */
  ink: '#2b1a33',
  muted: '#6d5f78',
  faint: '#857d91',
  /** Words and icons on a colour. */
  white: '#ffffff',

  /** A page, what lies on it, and what parts its rows. */
  ground: '#f7f5fa',
  card: '#ffffff',
  line: 'rgba(43, 26, 51, 0.08)',
  /** What can't be used now; the edge of what is empty. */
  off: '#ddd8e3',

  /** What wants to be tapped or is chosen; softer beside it, and the tint behind its words. */
  accent: '#ff3f74',
  accentSoft: '#ff7aa2',
  blush: '#fff0f4',

  /** What can't be undone, or went wrong. */
  danger: '#e5352f',
  /** Online, done, allowed. */
  good: '#1dbf65',
  link: '#576b95',

  man: '#25d2ec',
  woman: '#fba0bf',
  /** Rewards and warnings; behind their words. */
  amber: '#ff8a3c',
  cream: '#fff4e6',
  /** Nobility and VIP: on dark grounds, and the words on gold. */
  gold: '#ffe2a8',
  bronze: '#7a4312',
  /** How close two are. */
  violet: '#8a74f5',

  /** Rooms: behind everything, and the panels over it. */
  night: '#1a0f22',
  dusk: '#2e1f4a',
};

/** From the left or from above. */
export const gradients = {
  accent: ['#ff5585', '#ff3f74'],
  festive: ['#ff7a5c', '#f0334a'],
  amber: ['#ffb45e', '#ff7a45'],
  gold: ['#ffe9b0', '#ffc861'],
  violet: ['#a88bff', '#6f5bf5'],
  blue: ['#8bb8ff', '#5b8cff'],
  rose: ['#ffb0ca', '#fb83ac'],
  dusk: ['#54376f', '#302048'],
  dawn: ['#ffe3ec', '#ffffff'],
  sky: ['#ffdfe9', '#f8ecfb', '#f7f5fa'],
  skyOverCard: ['#ffdfe9', '#f8ecfb', '#ffffff'],
  off: ['#d9d4df', '#c9c3d1'],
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

/** Text sizes in design units. Badges have 10; numbers that are pictures are larger than 30. */
export const sizes = { badge: 10, note: 12, label: 14, body: 16, heading: 18, title: 20, large: 24, huge: 30 };

/** Corners in design units. Buttons and tags are round at their ends. */
export const corners = { tag: 4, tile: 8, field: 12, card: 16, sheet: 20 };
