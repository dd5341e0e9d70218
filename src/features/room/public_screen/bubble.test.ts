import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { ActivityResource } from '#/model/activity_resource';
import { UserInfo } from '#/model/user';
import { UserLevelInfo, UserNobleInfo } from '#/model/user_details';
import { bubbleOf } from './bubble';

const [MARQUIS, DUKE, KING] = [8, 16, 32];
const image = { type: 0, url: 'http://a/b.png' };
const colours = (name: string) => ({ [`${name}_border_colors`]: [1, 2], [`${name}_border_stops`]: [0, 1] });
const ninePatch = { type: 1, nine_patch: 'http://a/c.png', nine_patch_width: 40, nine_patch_height: 30 };
const slice = { nine_patch_center_slice: { left: 9, top: 9, right: 30, bottom: 20 } };

/** The first colours of border and fill, "patch" for a picture in their place, and the corners' pictures. */
function look(noble: number, level: number, bubble?: Json) {
  const set = bubble && { bubble: [{ bubble_detail: bubble }] };
  const { patch, border, fill, left, right } = bubbleOf(
    new UserInfo({
      nobleInfo: new UserNobleInfo({ noble }),
      levelInfo: new UserLevelInfo({ level }),
      activityResource: set && ActivityResource.fromJson({ scene: 'live', resource_set: set }),
    }),
  );
  const name = (picture = '-') => picture.replace(/.*\/(room_message_)?|\.png/g, '');
  return [patch ? 'patch' : border.colors[0]?.toString(16), fill?.colors[0]?.toString(16), name(left), name(right)];
}

test.each<[what: string, expected: unknown[], noble: number, level: number, own?: Json]>([
  ['anybody', ['19000000', undefined, '-', '-'], 4, 59],
  ['a high level', ['991d71ff', undefined, '-', '-'], 0, 60],
  ['a marquis', ['ff982fff', 'ff544c96', '-', '-'], MARQUIS, 60],
  ['a duke', ['ffd59d1c', 'ff6d5172', '-', 'duke_right'], DUKE, 0],
  ['a king', ['ffff1a48', 'ff672498', 'king_left', 'king_right'], KING, 0],
  ['colours of his own', ['1', '1', 'king_left', 'king_right'], KING, 0, { ...colours('outer'), ...colours('inner') }],
  ['half of them', ['ffff1a48', '1', 'king_left', 'king_right'], KING, 0, colours('inner')],
  ['a corner of his own', ['19000000', undefined, 'b', '-'], 0, 0, { bottom_left_decoration: image }],
  [
    'an empty corner and a moving one',
    ['ffff1a48', 'ff672498', '', 'king_right'],
    KING,
    0,
    { bottom_left_decoration: { type: 0, url: ' ' }, bottom_right_decoration: { type: 1, url: 'http://a/b.svga' } },
  ],
  ['a picture', ['patch', undefined, 'king_left', 'king_right'], KING, 0, { ...ninePatch, ...slice }],
  ['one that can’t stretch', ['ffff1a48', undefined, 'king_left', 'king_right'], KING, 0, ninePatch],
])('the bubble of %s', (_what, expected, noble, level, own) => {
  expect(look(noble, level, own)).toEqual(expected);
});
