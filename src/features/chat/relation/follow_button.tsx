import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { JhButton } from '#/components/jh_button';
import type { ChatFeatureViews, ChatViewProps } from '../feature_views';
import { ChatRelation } from './chat_relation';

/** Follow, follow back or invite to follow; nothing once the two follow each other. */
function FollowButton({ chat }: ChatViewProps) {
  const relation = chat.part(ChatRelation);
  useRedraw(relation);
  if (!relation?.relationLevel || chat.about.kind === 'half') return null;
  const { relationLevel, isFollowedByTarget, follow, invite } = relation;
  if (relationLevel.isFollowing && isFollowedByTarget !== false) return null;
  if (relationLevel.isFollowing)
    return (
      <JhButton
        guard="own"
        text="邀请关注"
        kind="quiet"
        size="small"
        width={72}
        act={invite}
        onPressed={() => void invite.run()}
        style={s.button}
      />
    );
  const [event, from] = isFollowedByTarget
    ? ['huiguan_button_click', 'daohanglan']
    : ['follow_button_click', 'message_page'];
  const press = () => {
    maidianApi.upload(event, 'click', { from });
    void follow.run();
  };
  return (
    <JhButton
      guard="own"
      text={isFollowedByTarget ? '回关' : '关注'}
      size="small"
      width={56}
      act={follow}
      onPressed={press}
      style={s.button}
    />
  );
}

export const relationViews = { head: FollowButton } satisfies ChatFeatureViews;

const s = sheet({ button: { marginLeft: 6 } });
