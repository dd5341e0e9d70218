import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { uploadImageAction } from '#/api/upload_action';
import { openApp } from '#/base/navigation';
import { LocationUtil } from '#/features/whom_to_meet/location_util';
import * as pictures from '#/platform/media/pictures';
import { files } from '#/platform/storage/files';
import PublishActionPage from './publish_page';

test('no photo can be taken away while it is on its way out', async () => {
  openApp({ '/': { view: () => null } }, '/');
  const photo = { path: 'a', width: 10, height: 10, kind: 'picture' as const, duration: 0 };
  vi.spyOn(pictures, 'pickFromGallery').mockResolvedValue([photo]);
  vi.spyOn(pictures, 'compress').mockResolvedValue(photo);
  vi.spyOn(files, 'address').mockResolvedValue('');
  vi.spyOn(dynamicAction, 'doPublish').mockResolvedValue(new ApiResponse(7, '忙'));
  let arrive = (_url: string) => {};
  vi.spyOn(uploadImageAction, 'uploadImage').mockReturnValue(new Promise((done) => (arrive = done)));
  render(<PublishActionPage topicName="" topicCode="" opener="/dynamics/edit" />);
  const isTouched = () => !screen.getByLabelText('删除照片1').closest('[style*="pointer-events: none"]');

  screen.getByLabelText('添加照片').click();
  await screen.findByLabelText('删除照片1');
  expect(isTouched()).toBe(true);
  screen.getByText('发布').click();
  await screen.findByRole('progressbar');
  expect(isTouched()).toBe(false);
  arrive('/a');
  await vi.waitFor(() => expect(isTouched()).toBe(true)); // it was refused: he can change it
});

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
