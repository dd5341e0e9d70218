import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { RowsView } from '#/components/rows_view';
import { CornerItem } from '#/features/clubs/club_card';
import { GuildClubs } from '#/features/clubs/club_lists';
import { GuildPresident } from '#/features/clubs/guild_president';

/** The clubs of the user's own guild. */
export default function GuildPage() {
  const clubs = useModel(() => new GuildClubs());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="公会" />
      <RowsView
        list={clubs}
        nobody="暂无数据"
        header={
          <>
            <Heading text="会长" />
            <View style={s.president}>
              <GuildPresident />
            </View>
            <Heading text="相亲吧" />
          </>
        }
        row={(club) => <CornerItem group={club} />}
      />
    </View>
  );
}

const Heading = ({ text }: { text: string }) => (
  <Txt size={16} weight={600} color={colors.ink} style={s.heading}>
    {text}
  </Txt>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 4 },
  president: { height: 54, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
