import { groupAction } from '#/api/group_action';
import { nav } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { enterAsAsked } from './home';
import { Ways } from './ways';

const SU_NIAN = 100021;
const CLUB = 3001;

/** A chat over a home page. */
export default function ChatLab() {
  return (
    <Ways
      ways={{
        聊天: enterAsAsked(() => jumpUtil.jumpToImScreenPage(new UserInfo({ id: SU_NIAN }))),
        群聊: enterAsAsked(async () => {
          const answer = await groupAction.doGetGroupInfo(CLUB);
          const group = answer.read((about) => Group.fromJson(about));
          if (group) void nav.push('/corner_screen', { target_group: group });
        }),
      }}
    />
  );
}
