import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import type { RoomHarassmentUserInfo } from '#/model/room_session';
import { BlackList } from './black_list';

/** The people whom the user has blocked. */
export default function BlackListPage() {
  const list = useModel(() => new BlackList());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="黑名单" />
      <RowsView
        list={list}
        picture="images/black_list_empty.png"
        nobody="尚未拉黑任何用户"
        row={(user) => <BlackUser user={user} list={list} />}
      />
    </View>
  );
}

const BlackUser = ({ user, list }: { user: RoomHarassmentUserInfo; list: BlackList }) => (
  <View style={s.row}>
    <Img src={user.portrait} width={55} height={55} radius={27.5} placeholder="images/avatar_default.png" />
    <Txt size={16} weight={600} color={colors.ink} lines={1} style={s.nick}>
      {user.nick}
    </Txt>
    <JhButton
      text="移出"
      kind="quiet"
      size="small"
      width={68}
      aria-label={`将${user.nick}移出黑名单`}
      act={list.freeing}
      to={user.id}
      onPressed={() => void list.offerToFree(user)}
    />
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  row: { height: 79, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  nick: { flex: 1 },
});
