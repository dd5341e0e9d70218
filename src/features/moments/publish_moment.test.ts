import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { dynamicAction } from '#/api/dynamic_action';
import { uploadImageAction } from '#/api/upload_action';
import { emiter } from '#/base/events';
import { ChosenPhoto } from '#/components/photo_choice';
import type { DynamicInfo } from '#/model/moment';
import { RecommendedListModel } from '#/model/topic';
import * as pictures from '#/platform/media/pictures';
import * as toasts from '#/utils/toast/toast_util';
import { publishMoment } from './publish_moment';

const toast = vi.fn();
const heard = vi.fn();
const photo = (path: string) => new ChosenPhoto({ path, width: 10, height: 10 });
const sent = () => vi.mocked(dynamicAction.doPublish).mock.calls;

beforeEach(() => {
  vi.spyOn(toasts, 'showToastWidget').mockImplementation(toast.mockReset());
  vi.spyOn(pictures, 'compress').mockImplementation(async (picture) => {
    if (picture.path === 'broken') throw new Error('no picture');
    return { ...picture, path: `small ${picture.path}` };
  });
  vi.spyOn(uploadImageAction, 'uploadImage').mockImplementation(async (path) =>
    path === 'small lost' ? '' : `/${path}`,
  );
  vi.spyOn(dynamicAction, 'doPublish').mockResolvedValue(new ApiResponse(0, '', { feed_id: 7, task_status: 3 }));
  emiter.on('dynamic_publish_successful', heard.mockReset());
});
afterEach(() => emiter.off('dynamic_publish_successful', heard));

const publish = (text: string, photos: ChosenPhoto[], isGivenUp = () => false) =>
  publishMoment({ text, photos, topics: [], location: '浙江·杭州' }, isGivenUp);

test('a moment goes out with its photos and topics, and lists hear of it', async () => {
  const topic = RecommendedListModel.fromJson({ code: 'c', name: '猫' });
  const draft = {
    text: '',
    photos: [photo('a'), photo('broken'), photo('b')],
    topics: [topic],
    location: '',
  };
  expect(await publishMoment(draft, () => false)).toMatchObject({ data: { task_status: 3 } });
  const attachments = ['/small a', '/small b'].map((url) => ({ type: 1, data: { url } }));
  const content = { text: '', attachments, topic: [{ topic_id: 0, topic_name: '猫', topic_code: 'c' }] };
  expect(sent()).toEqual([[content, '', { type: 2 }]]);
  expect(toast.mock.calls.flat()).toEqual(['图片压缩出现异常', '提交成功']);
  const moment: DynamicInfo = heard.mock.calls[0]?.[0];
  expect([moment.id, moment.content?.pictures, moment.content?.topic?.[0]?.topicName]).toEqual([
    '7',
    ['/small a', '/small b'],
    '猫',
  ]);
});

test('a photo that the server has is not sent twice', async () => {
  const photos = [photo('a'), photo('lost')];
  expect(await publish('早', photos)).toBeUndefined();
  vi.mocked(uploadImageAction.uploadImage).mockImplementation(async (path) => `/${path}`);
  await publish('早', photos);
  expect(vi.mocked(uploadImageAction.uploadImage).mock.calls.flat()).toEqual(['small a', 'small lost', 'small lost']);
  expect(sent()).toHaveLength(1);
});

test.each([
  ['no photo is left', () => publish('', [photo('broken')]), '图片压缩出现异常'],
  ['a photo is lost', () => publish('早', [photo('lost')]), '上传图片失败，请重新上传'],
  ['it was given up', () => publish('早', [photo('a')], () => true), undefined],
])('nothing is posted where %s', async (_, go, words) => {
  expect(await go()).toBeUndefined();
  expect([sent(), toast.mock.calls[0]?.[0]]).toEqual([[], words]);
});
