/*
 * Handles a tap on a song and keeps the open song lists in step with the room. A tap passes
 * several checks in `clickSong` and then either sends the choice to the server or, for a user
 * without a slot, leads to the mic. Lists enter and leave `lists` by themselves, and the room's
 * song events reload those they concern.
 */
import { ktvAction } from '#/api/ktv_action';
import { toastFailure } from '#/api/request';
import { Act } from '#/control/act';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import type { SongModel } from '#/model/song';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ChooseSongList, ChooseSongPageShowType } from './choose_song_list';
import { showChooseSongPage } from './choose_song_sheet';
import { isPlayable } from './ktv_video_feature';

/** Milliseconds to read why the user has to come to the mic first. */
const READING = 500;

/** Which songs the room has. Only those with a slot can choose one. */
export class ChooseSongController extends RoomFeature {
  /** The lists that are on the screen. */
  readonly lists = new Set<ChooseSongList>();
  /**
   * Runs are told apart by song id, so a second tap on a song that is still being sent makes no
   * second request, while another song has its own run.
   */
  readonly choosing = this.own(new Act((song: SongModel) => this.#choose(song), { to: ({ id }) => id }));

  showChooseSongPage() {
    const { chatRoom } = this.room;
    if (chatRoom) void showChooseSongPage(chatRoom);
  }

  override onSongChosen() {
    this.#refresh('readyToSing');
  }
  /**
   * The next song leaves the queue and the one before it has been sung, so both lists are out of
   * date.
   */
  override onNextSong() {
    this.#refresh('readyToSing', 'alreadySing');
  }

  #refresh(...kinds: ChooseSongPageShowType[]) {
    for (const list of this.lists) if (kinds.includes(list.kind)) void list.refresh();
  }

  async clickSong(song: SongModel) {
    const me = Dadavav.instance.currentLogonUser;
    if (!isPlayable(song)) return showToastWidget('歌曲信息不存在!');
    if (!me) return;
    // Comes before the look at `chooseStatus`, so a user without a slot is led to the mic even for
    // a song already chosen.
    if (!this.room.chatRoom?.slots.checkUserHasSlot(me.id)) return this.#bringToMic(me);
    if (song.chooseStatus === 1) return showToastWidget('你已点过这首歌了哦～');
    await this.choosing.run(song);
  }

  /** Chooses nothing: the user taps again once on the mic. */
  async #bringToMic(me: UserInfo) {
    const { chatRoom, applying, newRequestJoinLiveUsersController: queue } = this.room;
    // The owner counts as a manager here. Managers take a free slot at once; with no slot free
    // they apply like everybody else.
    if (chatRoom?.currentUserIsManager && chatRoom.slots.getNullSlot()) {
      if (await chatRoom.slots.handleAcceptUserJoinLive(me)) showToastWidget('上麦才能点歌哦，已帮你自动上麦');
      return;
    }
    if (!queue.isInJoinRequestQueue(me.id)) showToastWidget('上麦才能点歌哦，已帮你申请上麦');
    this.after(READING, () => void applying.addJoinLiveList());
  }

  async #choose(song: SongModel) {
    const answer = await ktvAction.ktvChooseSong(this.roomInfo.liveId ?? '', song.id ?? 0);
    if (answer.errorCode !== 0 || !answer.data)
      return toastFailure({ errorMsg: answer.errorMsg || '点歌失败,请稍后重试' });
    // Set only after success, so a song that was refused can be tapped again.
    song.chooseStatus = 1;
    this.update();
    const { wait_song_total: place } = answer.data;
    // `== null` covers a missing place as well as null; a place of 4 gives 第4名.
    showToastWidget(place == null ? '点歌成功' : `点歌成功，当前歌曲排第${place}名`);
  }
}
