import { linear, radial } from '../drawing';
import { stillBox } from '../gift_box';
import { disc, icon, type Pictures, picture, text, thing } from '../picture';

/** An empty backpack on the dark ground of the gift panel. */
const emptyBag = picture(
  120,
  120,
  `<defs>${radial('light', ['#b48cff/.34', '#b48cff/0'])}${radial('shade', ['#000000/.4', '#000000/0'])}</defs>
${disc(60, 56, 54, 'url(#light)')}<ellipse cx="60" cy="98" rx="30" ry="6" fill="url(#shade)"/>
${thing('backpack', 66, 27, 28)}${thing('sparkles', 22, 84, 14)}${disc(22, 40, 2, '#ffb3c9')}${disc(100, 74, 2.4, '#c3aeff')}${disc(30, 84, 1.6, '#ffd08a')}`,
  2,
);

/** An empty backpack on the light ground of chats. */
const emptyBagByDay = picture(
  120,
  120,
  `<defs>${radial('glow', ['#ffd3e0/.9', '#ffd3e0/0'])}${radial('under', ['#7a4a6a/.22', '#7a4a6a/0'])}</defs>
${disc(60, 56, 54, 'url(#glow)')}<ellipse cx="60" cy="98" rx="30" ry="6" fill="url(#under)"/>
${thing('backpack', 66, 27, 28)}${thing('sparkles', 22, 84, 14)}${disc(22, 40, 2, '#ff9fbd')}${disc(100, 74, 2.4, '#b9a6ff')}${disc(30, 84, 1.6, '#ffb964')}`,
  2,
);

/** Money for an answer; pale once it is too late for one. */
const packet = (look = '') =>
  picture(
    60,
    60,
    `<defs><filter id="pale"><feColorMatrix type="saturate" values=".12"/></filter></defs><g ${look}>${thing('red-envelope', 58, 1, 1)}</g>`,
  );
const TOO_LATE = 'opacity=".62" filter="url(#pale)"';

/** Leads to the page of the nobility. */
export const nobleSign = `<defs>${linear('plate', ['#fff0c0', '#f2b548'], [1, 1])}</defs><rect width="55" height="22" rx="11" fill="url(#plate)"/>${icon('crown-simple-fill', 14, '#8a4b00', 7, 4)}${text('贵族', 34.5, 15.2, 11.5, '#7a4200')}`;

export const rebateGround = `<defs>${linear('rebate', ['#ff9a5c', '#ff3f74'], [1, 1])}</defs><rect x=".5" y="1" width="89" height="28" rx="14" fill="url(#rebate)"/><rect x="1.2" y="1.7" width="87.6" height="26.6" rx="13.3" fill="none" stroke="#fff" stroke-opacity=".35"/>`;

/** One more of the same: a heart that a finger keeps sending. */
const again = picture(
  46,
  46,
  `<defs>${linear('disc', ['#ff8fb0', '#f0316a'], [0.4, 1])}${linear('gloss', ['#ffffff/.5', '#ffffff/0'])}</defs>
${disc(23, 23, 22, 'url(#disc)')}<path d="M5 18A19 19 0 0 1 41 18 30 18 0 0 1 5 18Z" fill="url(#gloss)"/>
${text('连送', 23, 29.2, 16.5, '#fff', 900)}`,
);

/** What one does with a drawing; grey while there is none. */
const onDrawing = (name: string, opacity = 1) =>
  picture(30, 30, `<g opacity="${opacity}">${icon(name, 21, '#fff', 4.5, 4.5)}</g>`);

export const gifts: Pictures = {
  scrawl_backout: onDrawing('arrow-u-up-left-bold'),
  scrawl_backout_gary: onDrawing('arrow-u-up-left-bold', 0.36),
  scrawl_delete: onDrawing('trash-bold'),
  scrawl_delete_gary: onDrawing('trash-bold', 0.36),
  gift_continue_send: again,
  gift_bag_place_hold: emptyBag,
  gift_wrap_bag_normal: emptyBagByDay,
  im_packet_received: packet(),
  im_packet_overdue: packet(TOO_LATE),
  im_get_gold_icon: picture(20, 20, thing('coin', 20)),
  gift_wrap_bag: picture(16, 16, thing('backpack', 16)),
  gift_box_first_frame: picture(37.5, 37.5, stillBox),
};
