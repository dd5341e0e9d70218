import { emiter } from '#/base/events';
import { int, record, text } from '#/base/record';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { RoomAgent } from '#/control/room/room_agent';
import { promptWhenCalm } from '#/control/when_calm';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { RainOffer, showRedEnvelopesActivity } from './rain_offer';
import { RainReward, showLiveRoomRedEnvelopes } from './rain_reward';
import { playRedPacket } from './red_packet_animation';

class Movie extends record({ rewardSvgaUrl: text(''), rewardSvgaMd5: text('') }) {}
class Luck extends record({ rewardLuckyFlag: int(0) }) {}

/** Red envelopes will rain on matchmakers: this one can take part. */
export function receiveRain({ extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  if (told) promptWhenCalm(() => showRedEnvelopesActivity(RainOffer.fromJson(told)));
}

/** What she has caught. Only the host of a room is told, in her room. */
export function receiveRainReward({ target, extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  if (!told || !target) return;
  promptWhenCalm(async () => {
    if (!(await play(Movie.fromJson(told)))) return;
    const room = RoomAgent.getLatestJoinRoom();
    if (!room) return;
    emiter.emit('show_reward_tip');
    const me = String(Dadavav.instance.currentLogonUser?.id);
    const isHost = target === me && target === String(room.roomInfo.creatorId);
    if (isHost && Luck.fromJson(told).rewardLuckyFlag === 1) await showLiveRoomRedEnvelopes(RainReward.fromJson(told));
  });
}

/** She has caught nothing. */
export function receiveNoReward({ extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  const movie = told && Movie.fromJson(told);
  if (!movie?.rewardSvgaUrl) return;
  promptWhenCalm(() => {
    void play(movie);
    const seat = RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);
    if (seat && seat.publisher?.id === seat.roomInfo?.creatorId) emiter.emit('show_reward_tip');
  });
}

function toldIn(extra: string) {
  const told = decodeExtraJson(extra);
  return Dadavav.instance.isMatchmaker() && Object.keys(told).length ? told : undefined;
}

/** False where the user has closed it before its end. */
async function play({ rewardSvgaUrl: url, rewardSvgaMd5: md5 }: Movie): Promise<boolean> {
  const bytes = url ? await MorvaDownloadManager.getFileBufferData(url, 'red_packet', md5) : undefined;
  return bytes?.length ? playRedPacket(bytes) : true;
}
