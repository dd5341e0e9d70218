import type { FeatureViews } from '#/features/room/feature_views';
import { InsertQueueLine } from './entrance';
import { SeatSongs } from './seat_songs';

export const songViews = { seat: SeatSongs, underAudience: InsertQueueLine, barOrder: 1 } satisfies FeatureViews;
