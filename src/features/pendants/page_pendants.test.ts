import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import { emiter } from '#/base/events';
import { PagePendants } from './page_pendants';

const answer = (...list: object[]) => new ApiResponse(0, '', { list });

test('a pendant hangs in its time, until the server takes it away', async () => {
  const now = Math.trunc(Date.now() / 1000);
  const ask = vi
    .spyOn(configAction, 'doGetRoomWidgets')
    .mockResolvedValue(
      answer(
        { title: '过去', start_time: now - 60, end_time: now - 5 },
        { title: '现在', start_time: now - 5, end_time: now + 60 },
        { title: '以后', start_time: now + 60 },
        { title: '一直' },
        { title: 7 },
      ),
    );
  const pendants = new PagePendants(3).begin();
  const titles = () => pendants.list.map(({ title }) => title);
  await vi.waitFor(() => expect(titles()).toEqual(['现在', '一直']));
  ask.mockResolvedValue(new ApiResponse(0, '', { list: null })); // as some servers say that there is none
  emiter.emit('update_guanjian', '');
  await vi.waitFor(() => expect(titles()).toEqual([]));
  pendants.end();
});
