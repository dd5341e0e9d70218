/*
 * Names the gift views of a room: the bottom bar's and the panel's.
 */
import type { FeatureViews } from '#/features/room/feature_views';
import { GiftBox } from './gift_box';
import { GiftPanelPlace } from './gift_wrap';

export const giftViews = { bottomBar: GiftBox, gifts: GiftPanelPlace, barOrder: 10 } satisfies FeatureViews;
