/*
 * Offers a drop-down of actions on the person whose profile is open. Menu stays in place while
 * closed and holds the blocking model; Choices exists only while the menu is open, and builds its
 * entries from the state of that moment.
 */
import { maidianApi } from '#/api/maidian';
import { useModel, useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { DropMenu, type MenuChoice } from '#/components/drop_menu';
import { Blocking } from '#/control/user/blocking';
import { Dadavav } from '#/model/dadavav';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import type { ProfileRelation } from './profile_relation';
import { barHeight } from './top_bar';

interface MenuProps {
  relation: ProfileRelation;
  isOpen: boolean;
  close: () => void;
}

/** Report, block and unfollow the person on the page. */
export function Menu({ relation, isOpen, close }: MenuProps) {
  const { userInfo } = relation.page;
  // Belongs to Menu and not to Choices, which goes away each time the menu closes.
  const blocking = useModel(() => new Blocking(userInfo.id));
  useRedraw(relation);
  return isOpen ? <Choices {...{ relation, blocking, close }} /> : null;
}

function Choices({ relation, blocking, close }: Omit<MenuProps, 'isOpen'> & { blocking: Blocking }) {
  const { userInfo } = relation.page;
  // An entry whose condition fails is false and is filtered out below, so a user who is no admin
  // and doesn't follow the person sees two.
  const choices: (MenuChoice | false)[] = [
    { title: '举报', choose: () => report(userInfo) },
    { title: blocking.isBlack ? '解除拉黑' : '拉黑', choose: () => toggle(blocking) },
    Dadavav.instance.isAdminUser() && {
      title: '督导管理',
      choose: () => nav.push('/personal/adminUserPage', String(userInfo.id)),
    },
    relation.isFollowed && { title: '取消关注', choose: () => relation.unfollow() },
  ];
  const onTapBeside = () => maidianApi.upload('homepage_click_more', 'visit');
  return <DropMenu choices={choices.filter((choice) => !!choice)} top={barHeight} {...{ close, onTapBeside }} />;
}

const NOTICE = '将该用户拉黑，您将不能收到对方的任何消息（可在我-设置-黑名单内进行解除）';

/**
 * Only blocking asks first; unblocking happens at once. The answer is compared with the title of
 * the dialog's one item, so the two texts have to change together, and any other answer leaves all
 * as it was.
 */
async function toggle({ isBlack, set }: Blocking) {
  if (isBlack || (await showBottomPop({ tips: NOTICE, items: [{ title: '确认' }] })) === '确认') set(!isBlack);
}

const FROM_PROFILE = 4;

const report = (user: UserInfo) =>
  void nav.push('/report/report_center', {
    scenes: 'user_index',
    user_info: user,
    report_model: new ReportModel({ toUid: user.id, reportScene: FROM_PROFILE }),
  });
