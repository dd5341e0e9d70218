import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { ChatViewProps } from '../feature_views';
import { ChatRelation } from './chat_relation';

/** What the user can do for the two to follow each other; nothing once they do. */
export function FollowButton({ chat }: ChatViewProps) {
  const relation = chat.part(ChatRelation);
  useRedraw(relation);
  if (!relation?.relationLevel || chat.about.kind === 'half') return null;
  const { relationLevel, isFollowedByTarget, follow, invite } = relation;
  if (relationLevel.isFollowing && isFollowedByTarget) return null;
  if (relationLevel.isFollowing)
    return (
      <Tap sinks guard="own" role="button" hitSlop={8} onPress={() => void invite.run()} style={[s.button, s.hollow]}>
        <ActWords act={invite} color={colors.accent}>
          <Txt size={12} weight={500} color={colors.accent}>
            邀请关注
          </Txt>
        </ActWords>
      </Tap>
    );
  const [event, from] = isFollowedByTarget
    ? ['huiguan_button_click', 'daohanglan']
    : ['follow_button_click', 'message_page'];
  const press = () => {
    maidianApi.upload(event, 'click', { from });
    void follow.run();
  };
  return (
    <Tap sinks guard="own" role="button" hitSlop={8} onPress={press} style={[s.button, s.full]}>
      <ActWords act={follow}>
        <Txt size={12} weight={600} color={colors.white}>
          {isFollowedByTarget ? '回关' : '关注'}
        </Txt>
      </ActWords>
    </Tap>
  );
}

const s = sheet({
  button: { height: 28, borderRadius: 14, paddingHorizontal: 14, alignItems: 'center', justifyContent: 'center' },
  full: { backgroundColor: colors.accent },
  hollow: { borderWidth: 1, borderColor: colors.accentSoft, paddingHorizontal: 12 },
});
