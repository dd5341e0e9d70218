import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import type { ChooseSongConfig } from '#/control/config/when_needed';
import type { LiveRoomMineMusicModel } from '#/model/song_request';
import { showToastWidget } from '#/utils/toast/toast_util';
import { chooseSongConfig } from './song_requests_feature';

type Songs = readonly LiveRoomMineMusicModel[];

/**
 * What the user sings. The server takes only whole lists: each change waits for the one before it, and begins with what
 * that has left.
 */
export class OwnSongs extends Controller {
  /** Nothing until they are known: a list without them would take their place. */
  songs?: Songs;
  hasFailed = false;
  config?: ChooseSongConfig;
  #last: Promise<unknown> = Promise.resolve();
  /** Their order is another than the server's. */
  #isMoved = false;

  override onInit() {
    void this.load();
    void this.whileOpen(chooseSongConfig()).then((config) => {
      this.config = config;
      this.update();
    });
  }
  /** Who has moved several songs is done with it when he leaves. */
  override onClose() {
    void this.#next(async (songs) => {
      if (this.#isMoved) await liveRoomRequestMusicAction.setAndUpdatePersonSongList(songs);
    });
  }

  readonly load = async () => {
    this.hasFailed = false;
    this.update();
    const own = await liveRoomRequestMusicAction.getCurentUserSongList();
    this.songs = own && (own.songList ?? []);
    this.hasFailed = !own;
    this.update();
  };

  #next(change: (songs: Songs) => Promise<void>): Promise<void> {
    const done = this.#last.then(() => this.songs && change(this.songs));
    this.#last = done.catch(() => {});
    return done;
  }

  async #save(songs: Songs, name?: string): Promise<boolean> {
    const isSaved = await liveRoomRequestMusicAction.setAndUpdatePersonSongList(songs, name);
    if (isSaved) this.#isMoved = false;
    await this.load();
    return isSaved;
  }

  /** `onAdded`: it is among them now. */
  readonly adding = this.own(
    new Act(async (name: string, onAdded: () => void) => {
      if (!this.songs) await this.load(); // after the last one they may not have come
      await this.#next(async (songs) => {
        const objection = this.#objectionTo(name, songs);
        if (objection) return showToastWidget(objection);
        if (await this.#save(songs, name)) onAdded();
      });
    }),
  );
  #objectionTo(name: string, songs: Songs): string | undefined {
    const { setSongLimitNum: most = Infinity } = this.config ?? {};
    if (!name) return '歌名不能为空哦!';
    if (songs.length >= most) return `歌单最多添加${most}首歌哦！`;
    if (songs.some(({ song }) => song === name)) return '歌单中已有该歌曲，不能重复添加歌曲哦!';
  }

  moveUp({ songId }: LiveRoomMineMusicModel) {
    void this.#next(async (songs) => {
      const at = songs.findIndex((song) => song.songId === songId);
      const [above, song] = [songs[at - 1], songs[at]];
      if (!above || !song) return;
      this.songs = songs.with(at - 1, song).with(at, above);
      this.#isMoved = true;
      this.update();
    });
  }

  remove({ songId }: LiveRoomMineMusicModel) {
    void this.#next(async (songs) => {
      this.songs = songs.filter((song) => song.songId !== songId);
      this.update();
      await this.#save(this.songs);
    });
  }
}
