import { useRoute } from '#/base/navigation';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

/** In a chat that has the whole screen. In that of a club other things stand there. */
function ChatPendants({ chat }: ChatViewProps) {
  const route = useRoute();
  if (!route.isPage || chat.about.group) return null;
  return <ActivityBtnSwiper pos={PendantsAt.chat} />;
}

export const pendantViews = { head: ChatPendants, order: -1 } satisfies ChatFeatureViews;
