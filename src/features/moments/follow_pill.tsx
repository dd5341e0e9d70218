import { useRedraw } from '#/base/controller';
import { JhButton } from '#/components/jh_button';
import { isMe } from '#/model/dadavav';
import type { DynamicInfo } from '#/model/moment';
import { authorFollows } from './author_acts';

interface FollowPillProps {
  moment: DynamicInfo;
  /** The page with the button. */
  from: string;
}

/** Follows the author of a moment. */
export function FollowPill({ moment, from }: FollowPillProps) {
  useRedraw(authorFollows);
  if (isMe(moment.user?.id)) return null;
  const isDone = moment.isAuthorFollowed;
  return (
    <JhButton
      text={isDone ? '已关注' : '关注'}
      kind="soft"
      size="small"
      width={56}
      act={authorFollows}
      to={moment.user?.id}
      onPressed={isDone ? undefined : () => void authorFollows.run(moment, from)}
    />
  );
}
