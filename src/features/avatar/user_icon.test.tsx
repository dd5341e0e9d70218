import { act, fireEvent, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import { nav } from '#/base/navigation';
import { fastClickUtil } from '#/base/tap_guard';
import { jumpUtil } from '#/components/open_person';
import { riskControlManager } from '#/control/risk_control_manager';
import { Risk } from '#/model/risk';
import { UserInfo } from '#/model/user';
import { AuditProfile } from '#/model/user_details';
import * as upload from './quick_upload_avatar';
import { UserIconWidget, type UserRoleType } from './user_icon';

const auditProfile = new AuditProfile({ auditPortrait: 'http://pictures.invalid/new.png' });
const own = new UserInfo({ id: 7, defaultPortrait: 0, portrait: 'http://pictures.invalid/old.png' });
const missing = new UserInfo({ id: 7, defaultPortrait: 1 });
const reviewed = new UserInfo({ id: 7, defaultPortrait: 1, auditProfile });

let opened: string[];

beforeEach(() => {
  opened = [];
  vi.spyOn(fastClickUtil, 'isFastClick').mockReturnValue(false);
  vi.spyOn(nav, 'push').mockImplementation(async (...[name]: unknown[]) => void opened.push(String(name)));
  vi.spyOn(upload, 'showQuickUploadAvatar').mockImplementation(async () => opened.push('upload') > 0);
  vi.spyOn(jumpUtil, 'jumpToUserDataPage').mockImplementation(async (uid) => void opened.push(`user ${uid}`));
});
afterEach(() => {
  riskControlManager.inRisk = undefined;
});

function shown(user: UserInfo, type: UserRoleType = 'userRoleTypeMine') {
  const view = render(<UserIconWidget type={type} user={user} onTap={() => opened.push('own')} />);
  return {
    get text() {
      return view.container.textContent;
    },
    get pictures() {
      return [...view.container.querySelectorAll('img')].map(({ src }) => src.replace(/.*\/|(@\dx)?\.png/g, ''));
    },
    tap: () => fireEvent.click(view.getByLabelText('我的头像')),
  };
}

test.each<[string, UserInfo, string[], string, string]>([
  ['a portrait', own, ['old'], '', 'user 7'],
  ['none', missing, ['mine_black_uploadIcon'], '', 'upload'],
  ['one in review', reviewed, ['new'], '审核中', 'user 7'],
])('shows %s, and a tap leads on', (_, user, pictures, text, way) => {
  const icon = shown(user);
  expect(icon.pictures).toEqual(expect.arrayContaining(pictures));
  expect(icon.text).toBe(text);
  icon.tap();
  expect(opened).toEqual(['own', way]);
});

test('where the card is edited, a tap is the editor’s own', () => {
  shown(missing, 'userRoleTypeBlindMessageEdit').tap();
  expect(opened).toEqual(['own']);
});

test('a risky account shows its face first', () => {
  riskControlManager.inRisk = new Risk({ level: 2 });
  shown(missing).tap();
  expect(opened).toEqual(['own', 'login_face_verify']);
});

test('follows the user', () => {
  const icon = shown(missing);
  act(() => emiter.emit('current_user_info.update', reviewed));
  expect(icon.text).toBe('审核中');
  expect(icon.pictures).not.toContain('mine_black_uploadIcon');
});

test('follows a record that is changed in place', () => {
  const me = new UserInfo({ ...own });
  const icon = shown(me);
  for (const name of ['first', 'second']) {
    me.portrait = `http://pictures.invalid/${name}.png`;
    act(() => emiter.emit('current_user_info.update', me));
    expect(icon.pictures).toContain(name);
  }
});
