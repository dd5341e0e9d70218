/*
 * Checks the words on the accepting button of a private invitation for the ways its price can turn
 * out. Each row gives the user, the room and what is free; the test sets these up, renders the
 * card and finds the button by its accessible name.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { PrivateInviteWrap } from './private_invite_wrap';

afterEach(() => {
  cleanup();
  Dadavav.instance.currentLogonUser = undefined;
});

// The fourth row has cards as well as free minutes, and the minutes win. The last one shows that
// they don't count without pictures.
test.each([
  ['a woman', Gender.female, 'PRIVATE', 0, 0, '接受(免费)'],
  ['a man', Gender.male, 'PRIVATE', 0, 0, '接收(20钻/分钟)'],
  ['a man with mic cards', Gender.male, 'PRIVATE', 3, 0, '接收(前1分钟免费)'],
  ['a member of the host', Gender.male, 'PRIVATE', 3, 30, '接受(免费上麦)'],
  ['a member of the host, invited to a room without pictures,', Gender.male, 'PRIVATEVOICE', 0, 30, '接收(10钻/分钟)'],
])('%s reads what the mic costs', async (_, gender, roomKind, linkCards, vipMinutes, text) => {
  vi.spyOn(PrivateVipManager.instance, 'freeMinutesWith').mockResolvedValue(vipMinutes);
  openApp({ '/': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender });
  const about = { roomKind, linkCards, inviter: new UserInfo({ id: 1 }) };
  render(<PrivateInviteWrap {...about} onConfirm={() => {}} onRefuse={() => {}} />);
  // The free minutes arrive after the first render, so the button has to be awaited.
  const button = await screen.findByRole('button', { name: text });
  expect(button.textContent).toBe(text); // the words react to taps, too
});
