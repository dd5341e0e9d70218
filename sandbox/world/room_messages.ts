import { OFFICIAL } from '../im/sender';
import type { Room } from './rooms';
import type { World } from './world';

/** Control messages of rooms, by the server's numbers. */
export const Ctrl = {
  MicAsked: 0,
  MicGiven: 2,
  Invited: 3,
  Join: 6,
  Leave: 7,
  Gift: 8,
  OffTheMic: 9,
  KickedOut: 16,
  TreasureBox: 21,
  OlderPrivateAsked: 26,
  OlderPrivateAnswered: 27,
  RedPackets: 30,
  Sticker: 25,
  WishChanged: 31,
  Scene: 33,
  GiftRank: 34,
  AngelsBegin: 35,
  AngelsEnd: 36,
  TaskDone: 40,
  MicRenewed: 43,
  Auction: 44,
  Applicants: 45,
  AuctionReward: 48,
  HotCard: 50,
  HotCardEnds: 51,
  ChatRoom: 53,
  PrivateAsked: 55,
  PrivateAnswered: 56,
  SayLove: 61,
  DateAsked: 63,
  DateAnswered: 64,
  CallGift: 65,
  TakenAlong: 66,
  TakenAlongAnswered: 67,
} as const;

/** Messages that come from the host. */
const HOSTS = [Ctrl.MicGiven, Ctrl.Invited, Ctrl.OffTheMic] as number[];

/** Sends a control message to everybody in a room. `target`: the user whom it concerns. */
export function tellRoom(
  { messages }: World,
  room: Room,
  ctrl: number,
  extra: object,
  { from = HOSTS.includes(ctrl) ? room.owner : OFFICIAL.id, target = room.id as string | number } = {},
) {
  const full = { ...extra, live_id: room.liveId, action_token: '' };
  messages.sendRoom(room.id, from, 'QV:RoomCtrlMsg', { ctrl, target: String(target), extra: full });
}
