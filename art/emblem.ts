import { linear, radial, times } from './drawing';

const HEART = 'M0 34C-34 9-42-4-42-17A21 21 0 0 1 0-25 21 21 0 0 1 42-17C42-4 34 9 0 34Z';

/** The app's sign: half a pomelo with a heart where its segments meet. Its middle is at 0, its radius 100. */
export const emblem = () => `<defs>
${linear('rind', ['#ffe9a8', '#ffc145'])}${linear('flesh', ['#ff9db8', '#ff5f86'])}${linear('leaf', ['#9be07f', '#3fb06a'], [1, 1])}${radial('gleam', ['#ffffff/.55', '#ffffff/0'])}</defs>
<path d="M8-98C10-128 38-142 72-134 66-104 40-88 8-98Z" fill="url(#leaf)"/><path d="M12-99Q36-112 64-129" stroke="#fff" stroke-opacity=".6" stroke-width="3" fill="none" stroke-linecap="round"/>
<circle r="100" fill="url(#rind)"/><circle r="87" fill="#fff8ee"/>
${times(9, (i) => `<path transform="rotate(${i * 40 + 20})" d="M0-16L-22.5-68Q-24-76-15-78.5 0-82 15-78.5 24-76 22.5-68Z" fill="url(#flesh)"/>`)}
<g transform="translate(0 2)"><path d="${HEART}" fill="#ff3f74" stroke="#fff8ee" stroke-width="12" stroke-linejoin="round"/><path d="${HEART}" fill="#ff2e66"/><ellipse cx="-19" cy="-17" rx="9" ry="6.5" fill="#fff" opacity=".5" transform="rotate(-35 -19 -17)"/></g>
<circle cx="-34" cy="-44" r="52" fill="url(#gleam)" opacity=".5"/>`;
