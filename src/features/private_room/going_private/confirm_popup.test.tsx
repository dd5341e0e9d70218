import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { conversionPopup } from './confirm_popup';
import { PrivateRequest } from './private_conversion';

test('a woman, whom it costs nothing, reads only what becomes of how close the two are', () => {
  openApp({ '/': { view: () => null } }, '/');
  const she = new UserInfo({ id: 5, gender: Gender.female });
  Dadavav.instance.currentLogonUser = she;
  const room = testRoom({ roomId: '1', owner: 1 });
  vi.spyOn(room.sayLove, 'transPrivateRoomHeartTips').mockReturnValue('(亲密值会清空)');
  const request = new PrivateRequest(she, [she, new UserInfo({ id: 1 })], true);
  render(conversionPopup(room.convertPrivateController, request));
  expect(screen.getByText(/亲密值/).textContent).toBe('(亲密值会清空)');
});
