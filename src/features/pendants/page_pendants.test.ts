import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import { emiter } from '#/base/events';
import { PagePendants } from './page_pendants';

test('pendants hang in their time, and stay where the server names none', async () => {
  const now = Math.trunc(Date.now() / 1000);
  const list = [
    { title: '现在', start_time: now, end_time: now + 60 },
    { title: '过去', start_time: now - 60, end_time: now - 1 },
    { title: 7 },
  ];
  const ask = vi.spyOn(configAction, 'doGetRoomWidgets').mockResolvedValue(new ApiResponse(0, '', { list }));
  const pendants = new PagePendants(3).begin();
  const titles = () => pendants.list.map(({ title }) => title);
  await vi.waitFor(() => expect(titles()).toEqual(['现在']));
  for (const answer of [new ApiResponse(0, '', { list: [] }), new ApiResponse(-1)]) {
    ask.mockResolvedValue(answer as ApiResponse);
    emiter.emit('update_guanjian', '');
    await new Promise((soon) => setTimeout(soon));
    expect(titles()).toEqual(['现在']);
  }
  expect(ask.mock.calls).toEqual([
    ['', 3],
    ['', 3],
    ['', 3],
  ]);
  pendants.end();
});
