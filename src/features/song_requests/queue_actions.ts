/*
 * Decides what a tap on a song in the queue does. The room's owner starts, ends or deletes songs
 * after a question, while other users are led to a payment: a tip for the song being sung, a jump
 * for one that waits. State changes go through the songs controller, and `close` takes away the
 * list from which the tap came.
 */
import { SongChange } from '#/api/live_room_request_music_action';
import { showChooseContentPage } from '#/components/dialog/choose_content_page';
import {
  trackEditSetupClick,
  trackSongDiangebangchadui,
  trackSongDiangebangdashang,
  trackSongDiangebangkaishiqueding,
  trackSongDiangebangwancheng,
  trackSongDiangebangwanchengtanchuang,
  trackSongSheetDeleteClickEvent,
} from '#/control/track/track_song';
import { type LiveRoomMusicianSingModel, SongPayment } from '#/model/song_request';
import { shortNick } from '#/utils/common_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { showChangeProgress } from './change_progress';
import { confirms } from './confirm';
import type { LiveRoomRequestMusicController } from './song_requests_feature';

type Songs = LiveRoomRequestMusicController;
type Song = LiveRoomMusicianSingModel;

/** The main button of the song that is being sung. `close`: of the list. */
export async function endOrTip(songs: Songs, song: Song, close: () => void) {
  if (songs.room.isOwner) {
    trackSongDiangebangwancheng();
    if (!(await confirms(songs, { title: '提示', content: '确定结束此次演唱吗' }))) return;
    trackSongDiangebangwanchengtanchuang();
    await songs.setStartAndCompleteMusicState(SongChange.complete, song.recordId);
    return;
  }
  trackSongDiangebangdashang();
  // The list can lag behind the room, so a tip for a song that is over is stopped here and the
  // list refreshed. With the mode switched off this check is skipped, and pay() shows its own
  // toast.
  if (songs.liveMusicRequestSwitch && !songs.checkCurrentSongIsDoing(song)) {
    showToastWidget('歌曲已经结束了哦');
    void songs.records.refresh();
    return;
  }
  pay(songs, song, SongPayment.tip, close);
}

/** The main button of a song that waits. `close`: of the list. */
export async function startOrPay(songs: Songs, song: Song, close: () => void) {
  if (songs.room.isOwner) {
    trackSongDiangebangkaishiqueding();
    return start(songs, song, close);
  }
  trackSongDiangebangchadui();
  pay(songs, song, SongPayment.jump, close);
}

/**
 * The list closes in either case, also when only the toast follows. The type of payment travels
 * inside the song that paidWith returns.
 */
function pay(songs: Songs, song: Song, opType: SongPayment, close: () => void) {
  close();
  if (songs.liveMusicRequestSwitch) void songs.openSendGift(song.paidWith(opType));
  else showToastWidget('点歌模式已关闭');
}

/** Starts a waiting song after a question. If its singer has left the mic, it can only be deleted. */
async function start(songs: Songs, song: Song, close: () => void) {
  const { singing } = songs.records;
  if (!songs.room.checkUserOnLive(song.singUid)) {
    const content = `${shortNick(song.singNick)}已下麦，是否清除掉此条点歌记录？`;
    if (await confirms(songs, { title: '提示', content }))
      await songs.setStartAndCompleteMusicState(SongChange.delete, song.recordId);
    return;
  }
  if (singing) {
    const content = `当前${shortNick(singing.singNick)}正在演唱中，是否停止演唱，并将${shortNick(song.singNick)}设为演唱中？`;
    if (!(await confirms(songs, { title: '确定停止演唱？', content }))) return;
    // The current song has to be completed before the new one starts, hence the await. A missing
    // record id is sent as an empty text.
    await songs.changes.run(SongChange.complete, singing.recordId ?? '');
  } else {
    close();
    if (!(await confirms(songs, { title: '提示', content: '确认要开始当前歌手的演唱吗？' }, '确认'))) return;
  }
  await songs.setStartAndCompleteMusicState(SongChange.start, song.recordId);
}

/** Lets the host change what a song still lacks to come first, or take it out. */
export async function editSong(songs: Songs, song: Song, close: () => void) {
  trackEditSetupClick();
  const choice = await showChooseContentPage(['编辑', '删除']);
  if (choice === '删除') return deleteSong(songs, song, close);
  // The list stays open if the host leaves the dialog without a change. Closing the menu without a
  // choice does nothing.
  if (choice === '编辑' && (await showChangeProgress(songs, song))) close();
}

async function deleteSong(songs: Songs, song: Song, close: () => void) {
  trackSongSheetDeleteClickEvent();
  // Closes before the question, so the list stays closed even if the host declines.
  close();
  if (await confirms(songs, { title: '提示', content: '确认要删除当前歌单吗' }, '确认'))
    await songs.setStartAndCompleteMusicState(SongChange.delete, song.recordId);
}
