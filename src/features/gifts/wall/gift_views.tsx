import type { FeatureViews } from '#/features/room/feature_views';
import { GiftBox } from './gift_box';
import { GiftPanel } from './gift_wrap';

export const giftViews = { bottomBar: GiftBox, gifts: GiftPanel, barOrder: 10 } satisfies FeatureViews;
