import { sources } from '#/api/fetcher';
import { getNobliLevelName } from '#/control/noble_manager';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whether the user has the membership or rank that the gift is for. If not, the user is told what is missing. */
export function checkMembership(gift: GiftModel, tab: Tab): boolean {
  const { vipInfo, nobleInfo } = Dadavav.instance.currentLogonUser ?? {};
  const isMember = [vipInfo?.vip, vipInfo?.svip].some((plan) => plan?.status === 1);
  if (tab === Tab.vip && !isMember) {
    if (hostPlatform() === 'ios') showToastWidget('开通会员功能暂未开放');
    else sources.offerVip('OTHER', 1);
    return false;
  }
  if (tab === Tab.noble && (nobleInfo?.noble ?? 0) < gift.giftNobleLevel) {
    showToastWidget(`需要${getNobliLevelName(gift.giftNobleLevel) ?? ''}及以上贵族方可赠送`);
    return false;
  }
  return true;
}
