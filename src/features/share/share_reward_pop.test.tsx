/*
 * Opens the share reward pop inside a rendered Navigator and then emits the result event. The
 * mocked flag is 0 because offerShareReward shows nothing for 1.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { activityAction } from '#/api/activity_action';
import { ApiResponse } from '#/api/api_common';
import { emiter } from '#/base/events';
import { openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { offerShareReward } from './share_reward_pop';

test('nobody reads that there was nothing in his envelope where the answer that told it was lost', async () => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(activityAction, 'doGetShareStatus').mockResolvedValue(new ApiResponse(0, '', { share_red_bag_flag: 0 }));
  render(<Navigator />);
  await act(() => offerShareReward(() => {}));
  act(() => emiter.emit('share_for_red_envelope_result', 0)); // so it reads a second time
  // queryByText compares an element's whole text, so 分享成功可获得1~520钻 isn't a match for 钻.
  expect([!!screen.queryByText('已领取'), !!screen.queryByText('钻')]).toEqual([true, false]);
});
