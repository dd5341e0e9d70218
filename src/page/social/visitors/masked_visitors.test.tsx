import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { friendAction } from '#/api/friend_action';
import { VisitorNewNoAvatarPage } from './masked_visitors';

test('visitors are counted once the server has told how many there are, and only the first shows who he is', async () => {
  let answer = (_: ApiResponse) => {};
  const coming = new Promise<ApiResponse>((resolve) => {
    answer = resolve;
  });
  vi.spyOn(friendAction, 'getVisitorRecordList').mockReturnValue(coming as never);
  const { container } = render(<VisitorNewNoAvatarPage />);
  const shown = () => container.textContent;
  expect(shown()).toContain('…人今日来过');

  const user = [7, 8].map((id) => ({ id, nick: `访客${id}`, visitor_times: 1 }));
  answer(new ApiResponse(0, '', { user, today: 0, repeat: 2, has_more: 0 }));
  await screen.findByText('访客7');
  expect(shown()).toContain('0人今日来过增加曝光2人反复看你立即揭秘');
  expect(shown()).toContain('看看是谁');
  expect(shown()).not.toContain('访客8');
});
