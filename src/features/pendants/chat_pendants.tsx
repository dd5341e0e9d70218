import { useRoute } from '#/base/navigation';
import { screen, w } from '#/base/screen';
import { DraggableFloat } from '#/components/draggable_float';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ActivityBtnSwiper } from './activity_btn_swiper';
import { PendantsAt } from './page_pendants';

/** Above the composer, also on a short screen. */
const TOP = Math.min(462, screen.height / w(1) - 290);

/** Over a chat that has the whole screen. In that of a club other things hang there. */
function ChatPendants({ chat }: ChatViewProps) {
  const route = useRoute();
  if (!route.isPage || chat.about.group) return null;
  return (
    <DraggableFloat horizontalInset={5} initialTop={TOP} bottomInset={130} size={{ width: 60, height: 70 }}>
      <ActivityBtnSwiper pos={PendantsAt.chat} />
    </DraggableFloat>
  );
}

export const pendantViews = { overPage: ChatPendants } satisfies ChatFeatureViews;
