/*
 * Feeds canned server answers to two auction requests and checks what the caller gets. A row holds
 * the request, the answer's code, data and message, and the outcome: an object is what the result
 * must contain, a string is the text of the one toast while the result stays undefined.
 */
import { expect, test, vi } from 'vitest';
import { AuctionGiftInfoParamModel, AuctionSetFollowRelationParamModel } from '#/model/auction';
import * as toasts from '#/utils/toast/toast_util';
import { ApiResponse } from './api_common';
import { auctionAction } from './auction_action';
import { Fetcher } from './fetcher';

const gift = { id: 4, name: '玫瑰' };
const info = () => auctionAction.doPostPlayAuctionGiftInfo(new AuctionGiftInfoParamModel());
const hide = () => auctionAction.doPostSetAuctionFollowRelation(new AuctionSetFollowRelationParamModel());

test.each([
  [info, 0, { gift, gear: [1, 10] }, '', { gift, gear: [1, 10] }],
  [info, 0, { gift, gear: [] }, '', '获取档位为空'],
  [info, 0, { gift: {}, gear: [1] }, '', '获取礼物信息为空'],
  [info, 0, {}, '', '获取礼物信息为空'],
  [info, 5, {}, '', '获取礼物信息失败!'],
  [info, 5, {}, '忙', '忙'],
  [hide, 0, undefined, '', { errorCode: 0 }],
  [hide, 5, undefined, '', '设置失败'],
])('%o with code %i and %o', async (ask, code, data, message, outcome) => {
  vi.spyOn(Fetcher.apiBase, 'doPost').mockResolvedValue(new ApiResponse(code, message, data as never));
  const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  const result = await ask();
  // Extra fields in the result pass, and rows of this kind don't look at the toast.
  if (typeof outcome !== 'string') return expect({ result }).toMatchObject({ result: outcome });
  expect(result).toBeUndefined();
  expect(toast).toHaveBeenCalledExactlyOnceWith(outcome);
});
