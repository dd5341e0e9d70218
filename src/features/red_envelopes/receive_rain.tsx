/*
 * Handles three private messages about the red envelope rain: the invitation, the reward and the
 * missing reward. Each handler decodes the message and goes on only for a matchmaker with a
 * message that isn't empty. It then downloads what it will show and passes a callback to `prompt`.
 * The room and the seat are looked up inside that callback, so they are those of the moment when
 * it runs, not of the message's arrival.
 */
import { emiter } from '#/base/events';
import { dealWithImage } from '#/base/picture_address';
import { int, type Json, record, text } from '#/base/record';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { prompt } from '#/features/room/prompt';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import { fetchPicture } from '#/platform/picture';
import { forSameUser } from '#/utils/same_user';
import { RainOffer, showRedEnvelopesActivity } from './rain_offer';
import { RainReward, showLiveRoomRedEnvelopes } from './rain_reward';
import { playRedPacket } from './red_packet_animation';

// Pictures are loaded before the dialog is shown.

class Movie extends record({ rewardSvgaUrl: text(''), rewardSvgaMd5: text('') }) {}
class Luck extends record({ rewardLuckyFlag: int(0) }) {}

/** Invites a matchmaker to a rain of red envelopes. */
export async function receiveRain({ extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  if (!told) return;
  const offer = RainOffer.fromJson(told);
  // `fetched` gives true even after a failed download, so a missing picture can't stop the
  // invitation.
  if (await forSameUser(fetched(offer.activityImageUrl))) prompt(() => showRedEnvelopesActivity(offer));
}

/** The matchmaker's reward. Only the host of a room sees the amount, in that room. */
export async function receiveRainReward({ target, extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  if (!told || !target) return;
  // Without a flag of 1 there is no reward object, hence no picture to fetch and no amount to
  // show, but the animation and the tip still come.
  const reward = Luck.fromJson(told).rewardLuckyFlag === 1 ? RainReward.fromJson(told) : undefined;
  const ready = await forSameUser(Promise.all([movieOf(told), fetched(reward?.rewardImageUrl)]));
  // `ready` is an array when the downloads are through, so this doesn't stop a reward that merely
  // lacks a movie.
  if (!ready) return;
  const [movie] = ready;
  prompt(async () => {
    // Closing the movie early ends everything here, the tip included. Without a movie the tip
    // comes at once.
    if (movie && !(await playRedPacket(movie))) return;
    const room = RoomAgent.getLatestJoinRoom();
    if (!room) return;
    emiter.emit('show_reward_tip');
    // `target` is a string, so the numeric ids are turned into strings too: 7 has to equal '7'.
    const me = String(Dadavav.instance.currentLogonUser?.id);
    const isHost = target === me && target === String(room.roomInfo.creatorId);
    if (isHost && reward) showLiveRoomRedEnvelopes(reward);
  });
}

/** The matchmaker has got nothing. */
export async function receiveNoReward({ extra }: PrivateMessageCtrl) {
  const told = toldIn(extra);
  const movie = told && (await forSameUser(movieOf(told)));
  if (!movie) return;
  prompt(() => {
    // Not awaited, so the tip doesn't depend on whether the movie is watched to its end.
    void playRedPacket(movie);
    const seat = RoomAgent.checkUserOnLiveInRoom(Dadavav.instance.currentLogonUser?.id);
    if (seat && seat.publisher?.id === seat.roomInfo?.creatorId) emiter.emit('show_reward_tip');
  });
}

/**
 * An `extra` that decodes to an object without keys counts as no message.
 */
function toldIn(extra: string) {
  const told = decodeExtraJson(extra);
  return Dadavav.instance.isMatchmaker() && Object.keys(told).length ? told : undefined;
}

/** Undefined if there is none, or it can't be downloaded. */
async function movieOf(told: Json): Promise<Uint8Array | undefined> {
  const { rewardSvgaUrl: url, rewardSvgaMd5: md5 } = Movie.fromJson(told);
  const bytes = url ? await MorvaDownloadManager.getFileBufferData(url, 'red_packet', md5) : undefined;
  return bytes?.length ? bytes : undefined;
}

/** The card also comes if its picture can't be downloaded. */
async function fetched(picture = ''): Promise<true> {
  // The empty default covers a reward that is undefined, and the catch keeps a failed download
  // from rejecting the caller's `Promise.all`.
  if (picture) await fetchPicture(dealWithImage(picture)).catch(() => {});
  return true;
}
