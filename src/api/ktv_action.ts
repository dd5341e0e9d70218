import { bool, everyOf, type Json } from '#/base/record';
import { SongModel } from '#/model/song';
import type { ApiResponse } from './api_common';
import { post } from './request';

/** Songs as `PagedRows` takes them. What has failed, or can't be read, is the answer itself. */
type Songs = Promise<{ items: SongModel[]; next?: number } | ApiResponse>;

/** Songs of chat rooms in the KTV mode. */
export const ktvAction = {
  /** Those that the server proposes, page by page. */
  async loadChooseSongData(liveId: string, page = 1): Songs {
    const answer = await post('/api/play/ktv/recommend_song_list', { page, size: 20, live_id: liveId });
    if (answer.errorCode === 0 && !answer.data) return { items: [] };
    const read = ({ song_list, hasmore }: Json) => {
      const items = songsIn(song_list);
      const hasMore = items.length > 0 && bool(true).read(hasmore ?? true);
      return { items, next: hasMore ? page + 1 : undefined };
    };
    return answer.read(read) ?? answer;
  },

  /** The queue. It begins with the song that is being sung. */
  loadReadyToSingData: (liveId: string) => songsFrom('/api/play/ktv/wait_song_list', { live_id: liveId }),
  /** What was sung since the room has opened. */
  loadAlreadySingData: (liveId: string) => songsFrom('/api/play/ktv/sung_list', { live_id: liveId }),

  searchSongsWithContent: async (keyword: string, liveId: string): Songs =>
    keyword ? songsFrom('/api/play/ktv/search_song_list', { keyword, live_id: liveId }) : { items: [] },

  /** Done only where the answer has data: "wait_song_total", the song's place in the queue. */
  ktvChooseSong: (liveId: string, songId: number) =>
    post('/api/play/ktv/choose_song', { live_id: liveId, song_id: songId }),

  /** Ends this song of this singer, if it is still the one that plays. */
  playNextSong: (liveId: string, { id, singUid }: SongModel) =>
    post('/api/play/ktv/next_song', { live_id: liveId, song_id: id, sing_uid: singUid }),
};

async function songsFrom(path: string, body: { live_id: string; keyword?: string }): Songs {
  if (!body.live_id) return { items: [] };
  const answer = await post<unknown>(path, body);
  if (answer.errorCode === 0 && !answer.data) return { items: [] };
  return answer.read((data) => ({ items: songsIn(data) })) ?? (answer as ApiResponse);
}

const songs = everyOf(() => SongModel);
const songsIn = (list: unknown) => (list ? songs.read(list) : []);
