import { render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { Shown } from '#/base/shown';
import { Gender } from '#/model/gender';
import { LiveInfoModel } from '#/model/live_info';
import { UserInfo } from '#/model/user';
import { FaceInfo, HideInfo, UserNobleInfo } from '#/model/user_details';
import { UserAvatar } from './user_avatar';

const live = (roomType: string, state = 1) => ({ liveinfo: new LiveInfoModel({ state, roomType }) });
const hiding = { nobleInfo: new UserNobleInfo({ noble: 1 }), hideInfo: new HideInfo({ hideSelf: 1 }) };
const faceInfo = new FaceInfo({ reality: 1 });

beforeEach(() => {
  vi.stubGlobal('fetch', () => new Promise(() => {})); // the animations are on their way
});

type Options = Partial<Parameters<typeof UserAvatar>[0]>;

/** The words on the avatar, its pictures but for the portrait, and the dot. */
function seen(user: Partial<UserInfo>, options: Options) {
  const { container, unmount } = render(
    <Shown when={false}>
      <UserAvatar user={new UserInfo(user)} size={50} tagHeight={16} {...options} />
    </Shown>,
  );
  const pictures = [...container.querySelectorAll('img')].map(({ src }) => src.replace(/.*\/|(@\dx)?\.png/g, ''));
  const dot = container.querySelector('[aria-label=在线]') ? '在线' : '';
  const all = [...pictures.filter((name) => name !== 'avatar_default'), container.textContent, dot];
  unmount();
  return all.filter(Boolean).join(' ');
}

test.each<[Partial<UserInfo>, string, Options?]>([
  [{ alinestatus: 0, onlineStatus: 1 }, '在线'],
  [{ alinestatus: 1, onlineStatus: 0 }, ''],
  [{ alinestatus: -1, onlineStatus: 0 }, '在线'],
  [{ alinestatus: 0, faceInfo }, 'tag_face_verified 在线'],
  [{ alinestatus: 0, faceInfo }, '', { showUserOnlineStatus: false, showUserTag: false }],
  [{ alinestatus: 0, faceInfo }, '在线', { showFaceVerifiedTag: false }],
  [{ alinestatus: 0, faceInfo, ...live('LIVE') }, 'on_live_three_bg 相亲中'],
  [{ alinestatus: 0, faceInfo, ...live('LIVE') }, 'on_live_three_bg', { showOnliveText: false }],
  [{ alinestatus: 0, faceInfo, ...live('LIVE') }, 'tag_face_verified 在线', { showOnliveStatus: false }],
  [{ alinestatus: 0, faceInfo, ...live('LIVE'), ...hiding }, ''],
  [{ alinestatus: 0, faceInfo, ...live('LIVE', 0) }, 'tag_face_verified 在线'],
  [{ alinestatus: 0, faceInfo, ...live('LIVE', 2) }, 'tag_face_verified'],
  [live('PRIVATEVOICE'), 'on_live_three_bg 相亲中'],
  [live('ANGEL'), 'on_live_seven_bg 交友中'],
  [live('ROOMCHAT'), 'on_live_seven_bg 闲聊中'],
  [live('ROOM_COMPANY'), ''],
  [{ defaultPortrait: 1, gender: Gender.female }, 'match_avatar_female', { isMatch: true }],
])('avatar %#', (user, expected, options = {}) => {
  expect(seen(user, options)).toBe(expected);
});
