import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { useModel } from '#/base/controller';
import { RoomInfo } from '#/model/room';
import { EndedLive } from './ended_live';
import { Statistics } from './statistics';

test('a host isn’t told that she has earned nothing while an answer is missing, which is asked for again', async () => {
  vi.useFakeTimers();
  const told = new ApiResponse(0, '', { audience_count: 12, money: 2500, start_time: 1000, end_time: 4725 });
  const ask = vi.fn().mockResolvedValue(told).mockResolvedValueOnce(new ApiResponse(-1));
  const Page = () => <Statistics data={useModel(() => new EndedLive(new RoomInfo({}), ask)).data} />;
  const { container } = render(<Page />);
  const seen = [container.textContent];
  await vi.advanceTimersByTimeAsync(3000);
  seen.push(container.textContent);
  expect(seen).toEqual(['…观看人数…直播时长…收入(元)', '12观看人数1:02:05直播时长100.00收入(元)']);
});
