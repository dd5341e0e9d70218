import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { testRoom } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { conversionPopup } from './confirm_popup';
import { PrivateRequest } from './private_conversion';

test.each([
  ['woman, whom it costs nothing, reads only', Gender.female, /^\(亲密值会清空\)$/],
  ['man reads what is free and', Gender.male, /^前30秒免费约会\n.*\n\(亲密值会清空\)$/],
])('a %s what becomes of how close the two are', (_, gender, remark) => {
  openApp({ '/': { view: () => null } }, '/');
  const guest = new UserInfo({ id: 5, gender });
  Dadavav.instance.currentLogonUser = guest;
  const room = testRoom({ roomId: '1', owner: 1 });
  vi.spyOn(room.sayLove, 'transPrivateRoomHeartTips').mockReturnValue('(亲密值会清空)');
  const request = new PrivateRequest(guest, [guest, new UserInfo({ id: 1 })], true);
  render(conversionPopup(room.convertPrivateController, request));
  expect(screen.getByText(/亲密值/).textContent).toMatch(remark);
});
