import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { userAction } from '#/api/user_action';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { showInviteBecomeHost } from './invite_become_host';

const page = { view: () => null };

beforeEach(() => {
  openApp({ '/': page, '/open_room': page, '/registered_h5_application': page }, '/');
  render(<Navigator />);
});

test.each<[string, Gender, Partial<UserInfo> | undefined, string | undefined]>([
  ['a man can’t apply', Gender.male, {}, undefined],
  ['a woman applies', Gender.female, {}, '/registered_h5_application'],
  ['a woman who has become a matchmaker opens a room', Gender.female, { role: 1 }, '/open_room'],
  ['without an answer the dialog stays', Gender.female, undefined, undefined],
])('%s', async (_, gender, now, next) => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', gender });
  vi.spyOn(userAction, 'doGetCurrentUserInfo').mockResolvedValue(now && Object.assign(new UserInfo({ id: 7 }), now));
  await act(async () => void showInviteBecomeHost());
  const dialog = nav.current;
  await act(async () => void fireEvent.click(screen.getByText('开始赚钱')));
  if (next) expect(nav.current.name).toBe(next);
  else expect(nav.current).toBe(dialog);
  expect(Dadavav.instance.isMatchmaker()).toBe(now?.role === 1);
});
