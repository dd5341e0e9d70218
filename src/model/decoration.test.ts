import { expect, test } from 'vitest';
import { ActivityMessageBubbleNinePatchItem, ActivityTagTextItem, gradient } from './decoration';

test('nothing that somebody wears is larger than its place', () => {
  const tag = (size: number) => ({ type: 1, border_thickness: size, decoration_icon_width: size });
  expect(ActivityTagTextItem.fromJson(tag(4000))).toMatchObject({ borderThickness: 2, decorationIconWidth: 48 });
  expect(ActivityTagTextItem.fromJson(tag(-4000))).toMatchObject({ borderThickness: 0, decorationIconWidth: 0 });
  expect(ActivityMessageBubbleNinePatchItem.fromJson({ nine_patch_padding: 900 }).ninePatchPadding).toBe(3);
  const many = new Array<number>(5000).fill(1);
  expect(gradient(many, many, 4, 6)).toBeUndefined();
});
