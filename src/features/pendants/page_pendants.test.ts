import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { configAction } from '#/api/config_action';
import { emiter } from '#/base/events';
import { PagePendants } from './page_pendants';

const answer = (...list: object[]) => new ApiResponse(0, '', { list });

test('each pendant hangs in its time, and until the server takes it away', async () => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  const now = Date.now() / 1000;
  const ask = vi
    .spyOn(configAction, 'doGetRoomWidgets')
    .mockResolvedValue(
      answer(
        { title: '过去', start_time: now - 60, end_time: now - 1 },
        { title: '现在', start_time: now, end_time: now + 60 },
        { title: '以后', start_time: now + 90 * 24 * 3600 },
        { title: '一直' },
        { title: 7 },
      ),
    );
  const pendants = new PagePendants(3).begin();
  const drawn: string[] = [];
  pendants.subscribe(() => drawn.push(pendants.list.map(({ title }) => title).join(' ')));
  const until = async (second: number) => {
    await vi.advanceTimersByTimeAsync((now + second) * 1000 - Date.now() + 50);
    return drawn.at(-1);
  };
  expect([await until(0), await until(60), await until(61)]).toEqual(['现在 一直', '现在 一直', '一直']);
  expect(await until(90 * 24 * 3600)).toBe('以后 一直');

  ask.mockResolvedValue(new ApiResponse(-1));
  emiter.emit('update_guanjian', '');
  expect(await until(90 * 24 * 3600 + 1)).toBe('以后 一直');
  ask.mockResolvedValue(new ApiResponse(0, '', { list: null })); // as some servers say that there is none
  expect(await until(90 * 24 * 3600 + 3)).toBe('');
  expect(ask.mock.calls).toEqual(Array(3).fill(['', 3]));
  pendants.end();
});
