/*
 * Shows the user's close friends as cards in two columns and lets one be removed after a question.
 * CloseFriendRows feeds both RowsView and the cards. A card's delete button leads to ask, which
 * hides that button, opens the dialog and, once confirmed, passes the user and the dialog's route
 * to list.removing.
 */
import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { RowsView } from '#/components/rows_view';
import type { UserInfo } from '#/model/user';
import { CloseFriendItem } from './close_friend_item';
import { CloseFriendRows } from './friend_rows';

export function CloseFriendPage() {
  const list = useModel(() => new CloseFriendRows(), true);
  const ask = (user: UserInfo) => {
    list.closeMenu();
    void showConfirmDialog({
      title: '删除密友',
      content: '确定要删除密友吗？',
      confirmText: '确认',
      destructive: true,
      // The route goes along because removing closes the question itself, and only after the
      // server has accepted.
      onConfirm: (question) => list.removing.run(user, question),
    });
  };
  return (
    <RowsView
      list={list}
      columns={2}
      nobody="暂无密友"
      hint="送对方设置的密友礼物后成为密友"
      header={<View style={s.top} />}
      row={(user, i) => (
        <View style={i % 2 ? s.right : s.left}>
          <CloseFriendItem user={user} list={list} onDelete={() => ask(user)} />
        </View>
      )}
      style={s.list}
    />
  );
}

const s = sheet({
  list: { backgroundColor: colors.ground },
  top: { height: 10 },
  left: { marginLeft: 10, marginRight: 4, marginBottom: 8 },
  right: { marginLeft: 4, marginRight: 10, marginBottom: 8 },
});
