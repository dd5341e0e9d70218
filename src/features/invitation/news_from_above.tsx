import { useEffect, useState } from 'react';
import { useCovered } from '#/base/navigation';
import type { ChatFeatureViews } from '#/features/chat/feature_views';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { listenForNews } from './top_news';

/** While a page with this is in sight, news of other rooms slide in from above instead of opening dialogs. */
function NewsFromAbove({ room }: Partial<RoomViewProps>) {
  const [isCovered, setCovered] = useState(false);
  useCovered(
    () => setCovered(true),
    () => setCovered(false),
  );
  useEffect(() => (isCovered ? undefined : listenForNews(room)), [isCovered, room]);
  return null;
}

export const roomNewsViews = { otherRoomInvitation: NewsFromAbove } satisfies FeatureViews;

export const chatNewsViews = { overPage: () => <NewsFromAbove /> } satisfies ChatFeatureViews;
