import { afterEach, expect, test, vi } from 'vitest';
import { attribution } from '#/platform/vendor/attribution';
import { OpenInstall } from './open_install';

afterEach(() => {
  OpenInstall.installExtra = {};
});

test.each([
  ['{"link":"quelvar://a"}', 'TG1', { link: 'quelvar://a', channelCode: 'TG1' }],
  ['', 'TG1', { channelCode: 'TG1' }],
  ['null', '', {}],
  ['[1]', 'TG1', {}],
  ['{', 'TG1', {}],
])('what the link of the install carried: %s, %s', async (bindData, channelCode, expected) => {
  vi.spyOn(attribution, 'installData').mockResolvedValue({ bindData, channelCode });
  await OpenInstall.fetchInstallData();
  expect(OpenInstall.installExtra).toEqual(expected);
});

test('nobody waits for it for long, and it is kept when it comes', async () => {
  vi.useFakeTimers();
  const late = new Promise<void>((done) => setTimeout(done, 3000));
  vi.spyOn(attribution, 'installData').mockReturnValue(late.then(() => ({ bindData: '', channelCode: 'TG1' })));
  const waited = vi.fn();
  void OpenInstall.fetchInstallData().then(waited);
  await vi.advanceTimersByTimeAsync(2499);
  expect(waited).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect([waited.mock.calls.length, OpenInstall.installExtra]).toEqual([1, {}]);
  await vi.advanceTimersByTimeAsync(500);
  expect(OpenInstall.installExtra).toEqual({ channelCode: 'TG1' });
});
