import { groupAction } from '#/api/group_action';
import { useRedraw } from '#/base/controller';
import { Act } from '#/control/act';
import { joinGroupChickAvatar } from '#/control/avatar_check';
import type { ImMessageJoinGroup } from '#/control/chat/messages';
import { trackJoinBachelorSuccessful, trackMessageClickBachelor } from '#/control/track/track_social';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { Of } from '../rows';
import { Card, CardAbout, CardButton, CardButtons } from './card';

const follow = new Act(
  async (row: ImMessageJoinGroup) => {
    if (!joinGroupChickAvatar()) return;
    row.isInGroup = await groupAction.operateGroup(row.sender.id, 'add');
    if (row.isInGroup) {
      showToastWidget('关注成功');
      trackJoinBachelorSuccessful('message');
    }
    trackMessageClickBachelor();
  },
  { to: ({ sender }) => sender.id },
);

/** Somebody who introduces people to his followers would like to have the user among them. */
export function FollowInvitation({ row, isMine }: Of<ImMessageJoinGroup>) {
  useRedraw(follow);
  const { isInGroup, inviterMsg, sender } = row;
  return (
    <Card isMine={isMine}>
      <CardAbout title={inviterMsg} />
      <CardButtons>
        <CardButton
          isMain
          isDone={isInGroup}
          text={isInGroup ? '已关注' : '免费关注'}
          act={follow}
          to={sender.id}
          onPress={() => !isInGroup && void follow.run(row)}
        />
      </CardButtons>
    </Card>
  );
}
