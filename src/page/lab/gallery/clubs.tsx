import { View } from 'react-native';
import { CornerItem } from '#/features/clubs/club_card';
import { BlindDateBarItem } from '#/features/clubs/club_row';
import { JoinBar } from '#/features/clubs/join_bar';
import { Group } from '#/model/group';
import { people } from './people';

const label = [
  { label_type: 1, label_name: '浙江' },
  { label_type: 2, label_name: '25-40岁' },
  { label_type: 3, label_name: '新人多' },
];
const [, owner] = people;
const about = {
  gname: '西湖边的单身朋友',
  group_desc: '周末一起散步喝茶，慢慢认识，认真交往。',
  owner: { uid: 100001, nick: owner?.name, portrait: owner?.portrait },
};

const clubs = [
  { ...about, gid: 1, label, is_old: 1 },
  { ...about, gid: 2, label, apply_status: 1, join_flag: 2, new_mark: 1 },
  { ...about, gid: 3, join_flag: 1 },
].map((told) => Group.fromJson(told));

export default function Clubs() {
  return (
    <View>
      {clubs.map((club) => (
        <BlindDateBarItem key={club.gid} club={club} listKind="recommend_group" fromPage="lab" showJoinBtn />
      ))}
      {clubs.map((club) => (
        <JoinBar key={club.gid} club={club} fromPage="lab" />
      ))}
      {clubs.map((club) => (
        <CornerItem key={club.gid} group={club} />
      ))}
    </View>
  );
}
