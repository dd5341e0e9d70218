import { expect, test } from 'vitest';
import { LiveRoomMineMusicListModel, LiveRoomMusicianListModel } from './song_request';

test('a list that wasn’t told is another thing than an empty one', () => {
  const page = LiveRoomMusicianListModel.fromJson({ total: 3, singing: [], json: 1 });
  expect(page.toJson()).toEqual({ total: 3, singing: [], json: 1 });
  expect(LiveRoomMineMusicListModel.fromJson({}).toJson()).toEqual({});
});
