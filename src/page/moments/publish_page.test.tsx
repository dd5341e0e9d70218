import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { openApp } from '#/base/navigation';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import PublishActionPage from './publish_page';

test('whoever adds his place sees that the phone still looks for it', async () => {
  openApp({ '/': { view: () => null } }, '/');
  vi.spyOn(LocationUtil, 'getUserLocationPermission').mockResolvedValue(true);
  let find = (_place: { city: string }) => {};
  const search = vi.spyOn(LocationUtil, 'getLocation').mockReturnValue(new Promise((done) => (find = done as never)));
  render(<PublishActionPage topicName="" topicCode="" opener="" />);
  for (let taps = 0; taps < 2; taps++) screen.getByText('添加位置').click();
  await screen.findByRole('progressbar');
  expect(search).toHaveBeenCalledOnce();
  find({ city: '杭州' });
  await screen.findByText('杭州');
});
