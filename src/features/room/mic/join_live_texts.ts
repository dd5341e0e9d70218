import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { RoomKind } from '#/model/room_kind';
import type { RoomController } from '../room_controller';

const isWoman = () => Dadavav.instance.currentLogonUser?.gender === Gender.female;
const isForSeven = ({ seats }: RoomKind) => seats === 7;

/** What the button says with which a viewer asks for the mic: 上麦 in all rooms for seven, 相亲 in those for couples. */
export function getJoinLiveBtnText({ kind, membership, roomInfo }: RoomController): string {
  const { linkMoney = 0, linkCard = 0 } = roomInfo;
  if (isForSeven(kind)) return linkMoney ? '申请上麦' : '免费上麦';
  const isFreeWithMatchmaker = kind.hasMatchmaker && (isWoman() || linkCard > 0);
  const isFree = isFreeWithMatchmaker || membership.paysMic || (!!kind.membership && !linkMoney);
  return isFree ? '免费相亲' : '申请相亲';
}

/** The price of the mic under that button, or what pays for it. */
export function getCostText({ kind, membership, roomInfo }: RoomController): string {
  const { linkMoney = 0, linkCard = 0 } = roomInfo;
  if (isWoman() || (isForSeven(kind) && !linkMoney)) return '';
  if (linkCard > 0) return ` 剩余上麦卡×${linkCard}`;
  if (membership.paysMic && membership.vipAccount?.num) return '免费上麦';
  return linkMoney ? ` 钻石x${linkMoney}` : '';
}

/** The price within a question; empty if the mic is free. */
export function getPriceTerm({ roomInfo, membership }: RoomController): string {
  const { kind, linkMoney = 0, linkCard = 0 } = roomInfo;
  if (linkMoney <= 0 || membership.paysMic || (kind.hasMatchmaker && isWoman())) return '';
  return linkCard > 0 ? '用掉1张上麦卡' : `需要${linkMoney}钻石`;
}

/** For questions after which the host still has to accept. */
export const getRequestTerms = (room: RoomController) =>
  [`${room.roomInfo.hostTitle}同意后上麦`, getPriceTerm(room)].filter(Boolean).join('，');
