/** Colours that many views share; a view's own stand where they are used, and so does the white of words on a colour. */
export const colors = {
  ink: '#2b1a33',
  soft: '#6d5f78',
  faint: '#8d8798',
  pale: '#a39dae',
  line: 'rgba(43, 26, 51, 0.08)',
  paper: '#ffffff',
  ground: '#f7f5fa',
  accent: '#ff3f74',
  accentSoft: '#ff7aa2',
  danger: '#f44336',
};

/** Behind the tabs of the home page, from above. */
export const homeGround = ['#ffdfe9', '#f8ecfb', colors.ground, colors.ground, colors.ground];

/** Light falls from above: cards lie close to the page, floating things further off. */
export const shadows = {
  card: '0 4px 14px rgba(120, 60, 120, 0.08)',
  float: '0 6px 24px rgba(120, 60, 120, 0.16)',
};

/** Text sizes in design units. */
export const sizes = { title: 24, heading: 17, body: 15, label: 13, note: 11 };
