import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import { permissions } from '#/platform/device/permissions';
import { LocationNotice } from './location_notice';

test.each([
  ['refuses', false, 1],
  ['allows it where the phone can’t be found', true, 0],
])('whoever %s is led to the system’s settings: %s', async (_, allows, times) => {
  const permission = vi.spyOn(LocationUtil, 'getUserLocationPermission').mockResolvedValue(false);
  const search = vi.spyOn(LocationUtil, 'updateLocation').mockImplementation(async () => {
    permission.mockResolvedValue(allows);
    return false;
  });
  const open = vi.spyOn(permissions, 'openSettings').mockResolvedValue();
  render(<LocationNotice />);
  (await screen.findByText('去开启')).click();
  await vi.waitFor(() => expect(search).toHaveBeenCalled());
  await new Promise((done) => setTimeout(done, 50));
  expect(open).toHaveBeenCalledTimes(times);
});
