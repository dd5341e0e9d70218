import { expect, test } from 'vitest';
import type { Json } from '#/base/record';
import { FacialAnimationModel, FacialAnimationObserveModel } from './facial_animation';
import { GiftBubbleMsgModel, GiftModel } from './gift';

test('A gift costs a diamond and plays for five seconds unless told otherwise', () => {
  const read = GiftModel.fromJson({ price: null });
  expect(read).toMatchObject({ id: 0, price: 1, giftAnimationTime: 5, cornerTopLeft: '', uid: 0 });
  expect(new GiftModel()).toMatchObject({ price: 1, giftAnimationTime: 5, cornerTopLeft: undefined, uid: undefined });
  expect(Object.keys(read.toJson()).join(' ')).toBe(
    'id name price icon bundle bundle_name bundle_size bundle_md5 gift_sound_path lucky_gift lucky_category ' +
      'gift_corner_top_left gift_corner_top_right gift_corner_bottom_right gift_corner_bottom_left ' +
      'gift_corner_middle_lower gift_continue gift_animation gift_expire gift_animation_time gift_love new_gift_time ' +
      'gift_tag active_gift_num gift_desc_type gift_desc_title gift_desc_text gift_desc_picture_url ' +
      'gift_desc_jump_url gift_noble_level type description discount_flag uid original_price custom_desc tray_type ' +
      'big_avatar small_avatar',
  );
});

test('A copy changes alone', () => {
  const gift = GiftModel.fromJson({ id: 4, name: '玫瑰' });
  const sent = gift.copy({ giftTag: 'combo' });
  expect(sent).toMatchObject({ id: 4, name: '玫瑰', giftTag: 'combo' });
  expect(gift.giftTag).toBe('');
});

test.each<[keyof GiftModel, Json, unknown]>([
  ['freeGiftPrice', { price: 100 }, '4.00'],
  ['freeGiftPrice', { price: 1 }, '0.04'],
  ['freeGiftPrice', { price: 0 }, '0.00'],
  ['shouldPlaySpineAnimation', { gift_animation: 1, bundle: 'u' }, true],
  ['shouldPlay3DAnimation', { gift_animation: 2, bundle: 'u' }, true],
  ['shouldPlayStickerAnimation', { gift_animation: 3, bundle: 'u' }, true],
  ['shouldPlayStickerAnimation', { gift_animation: 3 }, false],
])('%s of %j is %j', (getter, json, value) => {
  expect(GiftModel.fromJson(json)[getter]).toBe(value);
});

test('The log names every value of a gift', () => {
  expect(String(GiftModel.fromJson({ id: 4, name: '玫瑰', uid: 7 }))).toMatch(
    /^GiftModel\{id: 4, name: 玫瑰, price: 1, .*, cornerBottomCenter: , .*, discountFlag: 0, originalPrice: 0, uid: 7, customDesc: , trayType: 0, bigAvatar: null, smallAvatar: null\}$/,
  );
});

test.each([
  [{ show_flag: 1, svga: 'u' }, true],
  [{ show_flag: 1 }, false],
  [{ show_flag: 2, svga: 'u' }, false],
])('The bubble %j is shown: %s', (json, shown) => {
  expect(GiftBubbleMsgModel.fromJson(json).isShowGiftDiscount).toBe(shown);
});

test("The room's message of an emoji tells its result", () => {
  const told = { animation_item: { id: 1, typ: 1 }, animation_result: { dice_result: 6 } };
  const play = FacialAnimationObserveModel.fromJson(told, { timestamp: 9 });
  expect(play).toMatchObject({ animationIndex: -1, diceResult: 6, timestamp: 9 });
  expect(play.animationItem).toBeInstanceOf(FacialAnimationModel);
  expect(FacialAnimationObserveModel.fromJson({ animation_result: {} }).diceResult).toBe(0);
});
