import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { JoinedClubs } from '#/features/clubs/club_lists';
import { BlindDateBarItem } from '#/features/clubs/club_row';

/** All clubs that a user has joined. */
export default function MineBlindBarListPage({ title, uid }: { title: string; uid: number }) {
  const clubs = useModel(() => new JoinedClubs(uid));
  return (
    <View style={s.page}>
      <CommonHeaderWidget title={title} />
      <RowsView
        list={clubs}
        nobody="暂无数据"
        row={(club) => <BlindDateBarItem club={club} listKind="recommend_group" fromPage="mine_all_blind_bar_page" />}
      />
    </View>
  );
}

const s = sheet({ page: { flex: 1, backgroundColor: colors.card } });
