import { sources } from '#/api/fetcher';
import { getNobliLevelName } from '#/control/noble_manager';
import { Dadavav } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';

/** For gifts that only members or nobles can give: tells the user what is missing. Undefined if nothing is. */
export function missingMembership(gift: GiftModel, tab: Tab): (() => void) | undefined {
  const { vipInfo, nobleInfo } = Dadavav.instance.currentLogonUser ?? {};
  const say = (text: string) => () => showToastWidget(text);
  if (tab === Tab.vip && ![vipInfo?.vip, vipInfo?.svip].some((plan) => plan?.status === 1))
    return hostPlatform() === 'ios' ? say('开通会员功能暂未开放') : () => sources.offerVip('OTHER', 1);
  if (tab === Tab.noble && (nobleInfo?.noble ?? 0) < gift.giftNobleLevel)
    return say(`需要${getNobliLevelName(gift.giftNobleLevel) ?? ''}及以上贵族方可赠送`);
}
