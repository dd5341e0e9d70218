/*
 * Draws an invitation to follow its sender, with one button that runs a shared action. The action
 * writes its outcome onto the message row itself, and the next drawing takes the text and the done
 * state of the button from there.
 */
import { friendAction } from '#/api/friend_action';
import { useRedraw } from '#/base/controller';
import { Act } from '#/control/act';
import { trackJoinBachelorSuccessful, trackMessageClickBachelor } from '#/control/track/track_social';
import { joinGroupChickAvatar } from '#/features/avatar/avatar_check';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ImMessageJoinGroup } from '../messages';
import type { RowProps } from '../rows';
import { Card, CardAbout, CardButton, CardButtons } from './card';

const follow = new Act(
  async (row: ImMessageJoinGroup) => {
    // A failed avatar check ends the action before anything is requested or tracked.
    if (!joinGroupChickAvatar()) return;
    row.isInGroup = await friendAction.doPostFollowWithUserId(row.sender.id);
    if (row.isInGroup) {
      showToastWidget('关注成功');
      trackJoinBachelorSuccessful('message');
    }
    // Counts the click whether or not the follow succeeded, whereas the success above is tracked
    // just for a true result.
    trackMessageClickBachelor();
  },
  { to: ({ sender }) => sender.id },
);

/** A matchmaker's invitation to follow. */
export function FollowInvitation({ row, isMine }: RowProps<ImMessageJoinGroup>) {
  useRedraw(follow);
  const { sender, inviterMsg, isInGroup: isFollowing } = row;
  return (
    <Card isMine={isMine}>
      <CardAbout title={inviterMsg} />
      <CardButtons>
        <CardButton
          isMain
          isDone={isFollowing}
          text={isFollowing ? '已关注' : '免费关注'}
          act={follow}
          to={sender.id}
          onPress={() => void (isFollowing || follow.run(row))}
        />
      </CardButtons>
    </Card>
  );
}
