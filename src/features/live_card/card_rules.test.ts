import { expect, test } from 'vitest';
import { colors } from '#/base/theme';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { countedFace, faceOf, hostTagOf, hostTitleOf, kindTagOf } from './card_rules';

const { male, female, unknown } = Gender;
const [HOST, HER, HIM] = [1, 2, 3];
const seats = (...guests: number[]) =>
  RoomInfo.fromJson({
    creator: { id: HOST },
    link_user: Object.fromEntries(guests.map((id) => [id === HER ? 1 : 2, { id }])),
  });

test.each<[viewer: Gender | undefined, guests: number[], shown: number, state: string | undefined, counted?: number]>([
  [male, [HER, HIM], HER, '相亲中', HER],
  [male, [HER], HER, '虚位以待', HER],
  [male, [HIM], HOST, undefined, HOST],
  [male, [], HOST, undefined, HOST],
  [female, [HER, HIM], HIM, '相亲中', HIM],
  [female, [HIM], HIM, '虚位以待', HIM],
  [female, [HER], HER, undefined, HER],
  [unknown, [HIM], HIM, '虚位以待'],
  [unknown, [HER], HOST, undefined],
  [undefined, [HER], HER, '虚位以待'],
])('a viewer of gender %s and the guests %j: %i is shown, %s', (viewer, guests, shown, state, counted) => {
  const room = seats(...guests);
  const face = faceOf(room, viewer);
  expect([face.person?.id, face.state, countedFace(room, viewer)?.id]).toEqual([shown, state, counted]);
});

const birthday = { room_scene: 1, week_star: 1 };
const star = { room_scene: 0, week_star: 1 };
test.each<[room: object, tag: string | undefined]>([
  [{ room_type: 'ANGEL', is_official: 1 }, 'live_card_official'],
  [{ room_type: 'PRIVATE', show_flag: birthday }, 'live_card_birthday_tag'],
  [{ room_type: 'LIVE', show_flag: star }, '周星王者'],
  [{ room_type: 'LIVE', show_flag: { room_scene: 0, week_star: 0 } }, undefined],
  [{ room_type: 'LIVE' }, undefined],
  [{ room_type: 'ANGEL', plugin: 'song' }, 'live_card_angel_tag'],
  [{ room_type: 'ROOMPLAY', plugin: 'song', room_tag: [] }, 'auciton_live_card_icon'],
  [{ room_type: 'ROOMPLAY', room_tag: [{ url: 'https://a/tag.png' }] }, 'https://a/tag.png'],
  [{ room_type: 'SEVENFRIEND', plugin: 'song' }, '点歌厅'],
  [{ room_type: 'SEVENFRIEND' }, '七人游戏'],
  [{ room_type: 'SEVENROOM', show_flag: star }, '七人交友'],
  [{ room_type: 'PRIVATE' }, '专属相亲'],
  [{ room_type: 'VOICE' }, '七人语音'],
  [{ room_type: 'PRIVATEVOICE' }, '专属语音'],
  [{ room_type: 'ROOM_COMPANY' }, undefined],
])('%j is tagged %s', (json, tag) => {
  const { text, picture } = kindTagOf(RoomInfo.fromJson(json)) ?? {};
  expect(text ?? picture?.replace(/^images\/|\.png$/g, '')).toBe(tag?.replace(/\.png$/, ''));
});

const ranked = (receive_rank: number, receive_list_type: number) => ({ receive_rank, receive_list_type });
test.each([
  [{ last_weekly_gift_rank: ranked(3, 0), user_flag: 1 }, '潜力榜NO.3', colors.bronze],
  [{ last_weekly_gift_rank: ranked(4, 2) }, '魅力红娘', colors.night],
  [{ last_weekly_gift_rank: ranked(10, 1), gender: 2 }, '新星月老', colors.amber],
  [{ last_weekly_gift_rank: ranked(11, 1) }, undefined, undefined],
  [{ last_weekly_gift_rank: ranked(11, 1), user_flag: 1, gender: 2 }, '新月老', colors.good],
  [{ user_flag: 5 }, '新红娘', colors.good],
  [{ user_flag: 2 }, undefined, undefined],
])('the host %j is tagged %s', (json, text, color) => {
  const tag = hostTagOf(UserInfo.fromJson({ gender: 1, ...json }) as UserInfo);
  expect([tag?.text, tag?.color]).toEqual([text, color]);
});

test.each([
  [female, '晓月', '红娘晓月'],
  [male, '老周', '月老老周'],
  [unknown, '老周', '月老老周'],
  [female, '红娘晓月', '红娘晓月'],
])('a host of gender %i called %s goes by %s', (gender, nick, title) => {
  expect(hostTitleOf(new UserInfo({ gender, nick }))).toBe(title);
});
