import { ScrollView, View } from 'react-native';
import { nav } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { trackRecentHeadClick } from '#/control/track/track_social';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { getKnownAge } from '#/utils/user_texts';
import { PlainVisitor } from './recent_rows';
import type { RecentVisitors } from './recent_visitors';

/** In km. Chosen once for each run of the app. */
const newDistanceOfVisitor = 5 + Math.floor(Math.random() * 15);

/** For users without a portrait: a few blurred visitors, in one of two layouts that the server chooses. */
export function LockedVisitors({ list }: { list: RecentVisitors }) {
  const { rows, about } = list;
  const isA = about.comparisonGroup === 'A';
  const unlock = () => {
    trackRecentHeadClick();
    void nav.push('/personal/edit', { showType: 4, source: 'recent' });
  };
  return (
    <ScrollView contentContainerStyle={s.whole}>
      <Img src="images/visitor_lock.png" width={375} style={s.ground} />
      {isA ? (
        <>
          <Faces users={rows.slice(0, 4)} />
          <Txt size={14} color={colors.muted}>
            有<Txt color={colors.accent}>{about.total}</Txt>个人在默默关注你，浏览了你的个人主页
          </Txt>
          <Tips />
        </>
      ) : (
        <>
          <View style={s.rows}>
            {rows.slice(0, 3).map((user) => (
              <PlainVisitor key={user.id} user={user} />
            ))}
          </View>
          <Faces users={rows.slice(3, 7)} />
          <Txt size={16} weight={600} color={colors.ink} style={s.centred}>
            一共<Txt color={colors.accent}>{about.total}</Txt>
            {'位异性来看过你\n上传头像即可解锁'}
          </Txt>
        </>
      )}
      <View style={s.button}>
        <JhButton text="立即解锁" width={260} onPressed={unlock} />
      </View>
    </ScrollView>
  );
}

/** All but the first are blurred. */
const Faces = ({ users }: { users: readonly UserInfo[] }) => (
  <View style={s.faces}>
    {users.map(({ id, portrait }, i) => (
      <Img
        key={id}
        src={portrait}
        width={62}
        height={62}
        radius={31}
        blur={i ? 5 : undefined}
        placeholder="images/avatar_default.png"
      />
    ))}
  </View>
);

function Tips() {
  const me = Dadavav.instance.currentLogonUser;
  const [sex, pronoun] = me?.gender === Gender.male ? ['女', '她'] : ['男', '他'];
  const number = (value: number) => <Txt color={colors.accent}>{value}</Txt>;
  return (
    <View style={s.tips}>
      <Img src="images/visitor_tips.png" width={300} height={140} style={s.card} />
      <Txt size={16} color={colors.ink} style={s.words}>
        距离你{number(newDistanceOfVisitor)}km, 有一个{number((me && getKnownAge(me)) ?? 25)}岁的{sex}
        嘉宾浏览了你的个人主页超过{number(3)}次，上传头像，即刻与{pronoun}联系
      </Txt>
    </View>
  );
}

const s = sheet({
  whole: { flexGrow: 1, paddingTop: 90, paddingBottom: 60, alignItems: 'center' },
  ground: { position: 'absolute', top: 0, left: 0 },
  rows: { alignSelf: 'stretch' },
  faces: { minHeight: 62, marginVertical: 22, flexDirection: 'row', gap: 10 },
  centred: { textAlign: 'center', lineHeight: 24 },
  tips: { width: 300, height: 140, marginTop: 18 },
  card: { position: 'absolute', backgroundColor: 'transparent' },
  words: { marginTop: 34, marginHorizontal: 26, lineHeight: 24 },
  button: { marginTop: 40 },
});
