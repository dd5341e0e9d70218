import { useRoute } from '#/base/navigation';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

/** In a sheet these are the ones of the conversations. In the chat of a club other things stand there. */
function ChatPendants({ chat }: ChatViewProps) {
  const { isPage } = useRoute();
  const { group, hidesActivities } = chat.about;
  if (group || hidesActivities) return null;
  return <ActivityBtnSwiper pos={isPage ? PendantsAt.chat : PendantsAt.messages} />;
}

export const pendantViews = { head: ChatPendants, order: -1 } satisfies ChatFeatureViews;
