import { ActivityIndicator, FlatList, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { PersonRow } from '#/features/avatar/person_row';
import { getProvinceAndTownsman } from '#/utils/user_texts';
import type { ClubPeople } from './club_people';

/** The members of a club who are here now. */
export function ConrnerUserOnlineSheet({ people }: { people: ClubPeople }) {
  useRedraw(people);
  return (
    <Panel style={s.sheet}>
      <SheetHead title="在线成员" />
      <FlatList
        data={people.onlineUsers}
        keyExtractor={({ id }) => String(id)}
        ListEmptyComponent={
          people.onlineUsers ? (
            <NoData text="暂无数据" top={60} />
          ) : (
            <ActivityIndicator color={colors.accentSoft} style={s.waiting} />
          )
        }
        renderItem={({ item: user }) => (
          <PersonRow
            user={user}
            avatar={{ showUserTag: false, onlineCircleSize: 8, fromPage: 'blindgroup' }}
            below={
              <View style={s.line}>
                <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
                <Txt size={12} color={colors.faint} lines={1}>
                  {getProvinceAndTownsman(user)}
                </Txt>
              </View>
            }
          >
            <Txt size={12} color={colors.faint}>
              在线
            </Txt>
          </PersonRow>
        )}
      />
    </Panel>
  );
}

const s = sheet({
  sheet: { height: 440, flexShrink: 1 },
  waiting: { marginTop: 60 },
  line: { flexDirection: 'row', alignItems: 'center' },
});
