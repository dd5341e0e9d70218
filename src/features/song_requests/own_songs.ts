import { liveRoomRequestMusicAction } from '#/api/live_room_request_music_action';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import type { ChooseSongConfig } from '#/control/config/when_needed';
import type { LiveRoomMineMusicModel } from '#/model/song_request';
import { showToastWidget } from '#/utils/toast/toast_util';
import { chooseSongConfig } from './song_config';

type Songs = readonly LiveRoomMineMusicModel[];

/** What the user sings. The server takes only whole lists. */
export class OwnSongs extends Controller {
  /** Undefined until they are loaded: a list without them would replace them on the server. */
  songs?: Songs;
  hasFailed = false;
  config?: ChooseSongConfig;
  /** The user has changed the order. It is saved when the page closes. */
  #isMoved = false;

  override onInit() {
    void this.load();
    void chooseSongConfig().then((config) => {
      this.config = config;
      this.update();
    });
  }
  override onClose() {
    if (this.songs && this.#isMoved) void liveRoomRequestMusicAction.setAndUpdatePersonSongList(this.songs);
  }

  readonly load = async () => {
    this.hasFailed = false;
    this.update();
    const own = await liveRoomRequestMusicAction.getCurentUserSongList();
    this.songs = own && (own.songList ?? []);
    this.hasFailed = !own;
    this.update();
  };

  async #save(songs: Songs, name?: string): Promise<boolean> {
    const isSaved = await liveRoomRequestMusicAction.setAndUpdatePersonSongList(songs, name);
    if (isSaved) this.#isMoved = false;
    await this.load();
    return isSaved;
  }

  readonly adding = this.own(
    new Act(async (name: string, onAdded: () => void) => {
      if (!this.songs) await this.load();
      if (!this.songs) return;
      const objection = this.#objectionTo(name, this.songs);
      if (objection) return showToastWidget(objection);
      if (await this.#save(this.songs, name)) onAdded();
    }),
  );
  #objectionTo(name: string, songs: Songs): string | undefined {
    const { setSongLimitNum: most = Infinity } = this.config ?? {};
    if (!name) return '歌名不能为空哦!';
    if (songs.length >= most) return `歌单最多添加${most}首歌哦！`;
    if (songs.some(({ song }) => song === name)) return '歌单中已有该歌曲，不能重复添加歌曲哦!';
  }

  moveUp(song: LiveRoomMineMusicModel) {
    const { songs = [] } = this;
    const at = songs.indexOf(song);
    const above = songs[at - 1];
    if (!above) return;
    this.songs = songs.with(at - 1, song).with(at, above);
    this.#isMoved = true;
    this.update();
  }

  remove(song: LiveRoomMineMusicModel) {
    if (!this.songs) return;
    this.songs = this.songs.filter((other) => other.songId !== song.songId);
    this.update();
    void this.#save(this.songs);
  }
}
