import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { openApp } from '#/base/navigation';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { PrivateInviteWrap } from './private_invite_wrap';

afterEach(() => {
  cleanup();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  ['all', '接受(免费上麦)'],
  ['first', '接收(前1分钟免费)'],
  ['none', '接收(20钻/分钟)'],
  [undefined, '接受'], // nobody reads a price for what may be free
] as const)('a man to whom the server tells that %s is free reads %s', (free, text) => {
  openApp({ '/': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  const answers = { onConfirm: () => {}, onRefuse: () => {} };
  render(<PrivateInviteWrap roomKind="PRIVATE" inviter={new UserInfo({ id: 1 })} free={free} {...answers} />);
  expect(screen.getByRole('button', { name: text }).textContent).toBe(text); // fingers also go to the words
});
