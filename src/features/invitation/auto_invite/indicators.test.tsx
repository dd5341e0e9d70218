/*
 * Renders the indicator on a seat for men with different pauses and switch positions, and compares
 * its whole text. It stays empty in two cases: the switch is undefined, or the pause is 0, even
 * with the switch on.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { testRoom } from '#/features/room/test_room';
import { Gender } from '#/model/gender';
import { AutoInviteConfig } from '#/model/invitation';
import type { RoomAutoInvites } from './auto_invite_feature';
import { AutoInviteUserJoinPrivateRoomIndicator } from './indicators';

test.each<[pause: number, isWanted: boolean | undefined, words: string]>([
  [30, true, '自动邀请中'],
  [30, false, '已关闭自动邀请'],
  [30, undefined, ''],
  [0, true, ''],
])('with a pause of %d s and the switch %s, the host reads "%s"', (frequency, isWanted, words) => {
  duvArurConfig.privateAutoInviteConfig = AutoInviteConfig.fromJson({ male: [{ frequency }] });
  const invites = testRoom({ roomId: 'r1', roomType: 'PRIVATE' }).autoInvites as RoomAutoInvites;
  // Set directly, not through `switch`, and before the first render, so no redraw is needed.
  invites.isWanted[Gender.male] = isWanted;
  const view = <AutoInviteUserJoinPrivateRoomIndicator invites={invites} gender={Gender.male} width={187} />;
  expect(render(view).container.textContent).toBe(words);
});
