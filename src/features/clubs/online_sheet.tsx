import { FlatList, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { SheetHead } from '#/components/sheet_head';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { PersonRow } from '#/features/avatar/person_row';
import type { UserInfo } from '#/model/user';
import { getProvinceAndTownsman } from '#/utils/user_texts';

/** The members of a club who are online. */
export const ConrnerUserOnlineSheet = ({ users }: { users: readonly UserInfo[] }) => (
  <Panel style={s.sheet}>
    <SheetHead title="在线成员" />
    <FlatList
      data={users}
      keyExtractor={({ id }) => String(id)}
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

const s = sheet({
  sheet: { height: 440, flexShrink: 1 },
  line: { flexDirection: 'row', alignItems: 'center' },
});
