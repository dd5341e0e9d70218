import { emiter } from '#/base/events';
import { type Json, record, text } from '#/base/record';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { reportDecision } from '#/features/invitation/report_decision';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav, isMe } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { RainOffer, showRedEnvelopesActivity } from './rain_offer';
import { RainReward, showLiveRoomRedEnvelopes } from './rain_reward';
import { playRedPacket } from './red_packet_animation';

/** Invites a matchmaker to a rain of red envelopes. */
export function receiveRain(message: PrivateMessageCtrl) {
  const told = toldByOthers(message);
  if (told) showRedEnvelopesActivity(RainOffer.fromJson(told));
}

/** Shows a matchmaker the reward: an animation, and in the matchmaker's own room the amount. */
export async function receiveRainReward({ target, extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  if (!told || !target) return;
  const movie = await movieOf(told);
  if (movie && !(await playRedPacket(movie))) return;
  const room = RoomAgent.getLatestJoinRoom();
  if (!room) return;
  emiter.emit('show_reward_tip');
  const reward = RainReward.fromJson(told);
  const isHost = isMe(Number(target)) && isMe(room.roomInfo.creatorId);
  if (isHost && reward.rewardLuckyFlag === 1) showLiveRoomRedEnvelopes(reward);
}

/** Shows a matchmaker that there is no reward. */
export async function receiveNoReward(message: PrivateMessageCtrl) {
  const told = toldByOthers(message);
  const movie = told && (await movieOf(told));
  if (!movie) return;
  void playRedPacket(movie);
  const seat = RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);
  if (seat && isMe(seat.roomInfo?.creatorId)) emiter.emit('show_reward_tip');
}

/** The same as `toldIn`, but undefined for the user's own messages. */
function toldByOthers({ sender, rcMsg, extra }: PrivateMessageCtrl): Json | undefined {
  if (!isMe(sender.id)) return toldIn(extra);
  reportDecision(rcMsg.messageUId, 'same_user');
}

/** Undefined for users who aren't matchmakers, and for an empty message. */
function toldIn(extra: string): Json | undefined {
  const told = decodeExtraJson(extra);
  return Dadavav.instance.isMatchmaker() && Object.keys(told).length ? told : undefined;
}

class Movie extends record({ rewardSvgaUrl: text(''), rewardSvgaMd5: text('') }) {}

/** Undefined if there is none, or it can't be downloaded. */
async function movieOf(told: Json): Promise<Uint8Array | undefined> {
  const { rewardSvgaUrl: url, rewardSvgaMd5: md5 } = Movie.fromJson(told);
  const bytes = url ? await MorvaDownloadManager.getFileBufferData(url, 'red_packet', md5) : undefined;
  return bytes?.length ? bytes : undefined;
}
