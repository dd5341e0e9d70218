import { Pressable, StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel, useRedraw } from '#/base/controller';
import { nav, useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { Blocking } from './blocking';
import type { ProfileRelation } from './profile_relation';
import { barHeight } from './top_bar';

interface MenuProps {
  relation: ProfileRelation;
  isOpen: boolean;
  close: () => void;
}

/** What else can be done about somebody. */
export function Menu({ relation, isOpen, close }: MenuProps) {
  const { userInfo } = relation.page;
  const blocking = useModel(() => new Blocking(userInfo.id));
  useRedraw(relation);
  return isOpen ? <Choices {...{ relation, blocking, close }} /> : null;
}

function Choices({ relation, blocking, close }: Omit<MenuProps, 'isOpen'> & { blocking: Blocking }) {
  const { userInfo } = relation.page;
  useBack(() => {
    close();
    return true;
  });
  const leave = () => {
    close();
    maidianApi.upload('homepage_click_more', 'visit');
  };
  const choices: [title: string, choose: () => void, isOffered?: boolean][] = [
    ['举报', () => report(userInfo), nav.has(REPORT)],
    [blocking.isBlack ? '解除拉黑' : '拉黑', () => void blocking.toggle()],
    ['督导管理', () => void nav.push('/personal/adminUserPage', String(userInfo.id)), Dadavav.instance.isAdminUser()],
    ['取消关注', () => void relation.unfollow.run(), relation.isFollowed],
  ];
  return (
    <View style={StyleSheet.absoluteFill}>
      <Pressable aria-label="关闭菜单" onPress={leave} style={[StyleSheet.absoluteFill, s.shade]} />
      <View role="menu" style={[s.card, { top: barHeight }]}>
        {choices.map(
          ([title, choose, isOffered = true]) =>
            isOffered && (
              <Tap
                key={title}
                guard
                role="menuitem"
                onPress={() => {
                  close();
                  choose();
                }}
                style={s.choice}
              >
                <Txt size={14} weight={500} color="rgba(255, 255, 255, 0.9)">
                  {title}
                </Txt>
              </Tap>
            ),
        )}
      </View>
    </View>
  );
}

const REPORT = '/report/report_center';
const FROM_PROFILE = 4;

const report = (user: UserInfo) =>
  void nav.push(REPORT, {
    scenes: 'user_index',
    user_info: user,
    report_model: new ReportModel({ toUid: user.id, reportScene: FROM_PROFILE }),
  });

const s = sheet({
  shade: { cursor: 'auto', backgroundColor: 'rgba(0, 0, 0, 0.2)' },
  card: {
    position: 'absolute',
    right: 10,
    width: 112,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: 'rgba(30, 18, 38, 0.94)',
  },
  choice: { height: 48, alignItems: 'center', justifyContent: 'center' },
});
