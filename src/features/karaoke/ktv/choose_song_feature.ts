import { ktvAction } from '#/api/ktv_action';
import { toastFailure } from '#/api/request';
import { Act } from '#/control/act';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import type { SongModel } from '#/model/song';
import type { UserInfo } from '#/model/user';
import { opened } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChooseSongList, ChooseSongPageShowType } from './choose_song_list';
import { showChooseSongPage } from './choose_song_sheet';
import { isPlayable, isSinger } from './ktv_video_feature';

/** In milliseconds: so long the user reads why he is to come to the mic. */
const WHY = 500;
const SEATED = '上麦才能点歌哦，已帮你自动上麦';

/** Which songs the room has, and who may sing them: whoever sits on one of its seats. */
export class ChooseSongController extends RoomFeature {
  /** Those in sight follow what the room tells. */
  readonly lists = new Set<ChooseSongList>();
  #closePage = () => {};
  #stopApplying = () => {};
  /** He waits for the mic to choose a song. */
  #isApplying = false;

  /** On the button of a song. */
  readonly choosing = this.own(new Act((song: SongModel) => this.#choose(song), { to: ({ id }) => id }));

  showChooseSongPage() {
    const { chatRoom } = this.room;
    if (chatRoom) this.#closePage = this.atClose(opened(() => showChooseSongPage(chatRoom)).close);
  }
  override onGameChange() {
    this.#closePage();
  }

  override onJoinLive() {
    if (this.#isApplying) showToastWidget('你已上麦，可以点歌啦～'); // the list of songs may lie over his seat
    this.#isApplying = false;
  }

  override onSongChosen() {
    void this.#refresh('readyToSing');
  }
  override onNextSong() {
    void this.#refresh('readyToSing', 'alreadySing');
  }
  override onSongPlaying() {
    this.onNextSong();
  }

  #refresh(...kinds: ChooseSongPageShowType[]) {
    return Promise.all([...this.lists].map((list) => kinds.includes(list.kind) && list.refresh()));
  }

  /** Whether the user waits to sing it. The queue knows better than a list from before. */
  isChosen({ id, chooseStatus }: SongModel): boolean {
    const queue = [...this.lists].find(({ kind }) => kind === 'readyToSing');
    return queue?.isKnown ? queue.rows.some((turn) => turn.id === id && isSinger(turn)) : chooseStatus === 1;
  }

  async clickSong(song: SongModel) {
    const me = Dadavav.instance.currentLogonUser;
    const slots = this.room.chatRoom?.slots;
    if (!isPlayable(song)) return showToastWidget('歌曲信息不存在!');
    if (!me) return;
    if (!slots?.checkUserHasSlot(me.id)) return this.#bringToMic(me);
    if (!slots.isExpected) {
      await slots.speakAfterAll(); // nobody would hear him sing
      if (slots.isExpected) showToastWidget(SEATED);
      return;
    }
    if (this.isChosen(song)) return showToastWidget('你已点过这首歌了哦～');
    await this.choosing.run(song);
  }

  /** Nothing is chosen by that: he taps again once he sits there. */
  async #bringToMic(me: UserInfo) {
    const { chatRoom, applying, newRequestJoinLiveUsersController: queue } = this.room;
    if (chatRoom?.currentUserIsManager && chatRoom.slots.getNullSlot()) {
      if (await chatRoom.slots.handleAcceptUserJoinLive(me)) showToastWidget(SEATED);
      return;
    }
    if (!queue.isInJoinRequestQueue(me.id)) showToastWidget('上麦才能点歌哦，已帮你申请上麦');
    this.#isApplying = true;
    this.#stopApplying();
    this.#stopApplying = this.after(WHY, () => void applying.addJoinLiveList());
  }

  async #choose(song: SongModel) {
    const answer = await ktvAction.ktvChooseSong(this.roomInfo.liveId ?? '', song.id ?? 0);
    if (answer.errorCode !== 0 || !answer.data)
      return toastFailure({ errorMsg: answer.errorMsg || '点歌失败,请稍后重试' });
    song.chooseStatus = 1;
    const { wait_song_total: place } = answer.data;
    showToastWidget(place == null ? '点歌成功' : `点歌成功，当前歌曲排第${place}名`);
    await this.#refresh('readyToSing');
  }
}
