import type { ReactElement } from 'react';
import { FlatList } from 'react-native';
import { sheet } from '#/base/screen';
import { NoData } from '#/base/views/no_data';
import type { UserInfo } from '#/model/user';

interface PeopleProps {
  users: readonly UserInfo[];
  /** Undefined until the list is loaded. */
  nobody?: string;
  picture?: string;
  row: (user: UserInfo, at: number) => ReactElement;
}

/** The users who wait for a room's mic, or are on it. */
export const PeopleList = ({ users, nobody, picture, row }: PeopleProps) => (
  <FlatList
    data={users}
    keyExtractor={({ id }) => String(id)}
    renderItem={({ item, index }) => row(item, index)}
    ListEmptyComponent={nobody ? <NoData text={nobody} picture={picture} top={24} /> : null}
    style={s.list}
  />
);

const s = sheet({ list: { flex: 1 } });
