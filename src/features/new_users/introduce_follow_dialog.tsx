import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, showDialog, useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { GeneralTag, SexAgeTagWidget } from '#/components/tag/user_tags';
import { traceLoginIntroduceFollowClose, traceLoginIntroduceFollowState } from '#/control/track/track_new_users';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { NO_PROFESSION } from '#/model/profile';
import type { UserInfo } from '#/model/user';
import { getProvince } from '#/utils/user_texts';
import { FaceTile } from './face_tile';
import { LoginIntroduceFollow } from './login_introduce_follow';
import { openIntroduced } from './open_introduced';

/** Recommends people to a new user. Leaving a room entered from here leads back: `room_pages.ts` knows the route's name. */
export const showIntroduceFollowDialog = (people: readonly UserInfo[]) =>
  showDialog(<LoginIntroduceFollowWidget people={people} />, { name: 'home_page_introduce' });

function LoginIntroduceFollowWidget({ people }: { people: readonly UserInfo[] }) {
  const route = useRoute();
  const state = useModel(() => new LoginIntroduceFollow(people, () => nav.remove(route)));
  const skip = () => {
    traceLoginIntroduceFollowClose();
    traceLoginIntroduceFollowState(state.isAllFollow);
    state.close();
  };
  useBack((byTouch) => {
    if (byTouch) skip();
    return true;
  });
  const they = Dadavav.instance.currentLogonUser?.gender === Gender.male ? '她们' : '他们';
  const buttons = (
    <>
      <View style={s.buttons}>
        <JhButton text="跳过" onPressed={skip} kind="quiet" width={83} />
        <JhButton text={`跟${they}打招呼`} act={state.sayHi} onPressed={() => void state.sayHi.run()} style={s.greet} />
      </View>
      <Tap role="checkbox" aria-checked={state.isAllFollow} onPress={() => state.clickAllFollow()} style={s.all}>
        <Check isOn={state.isAllFollow} size={18} />
        <Txt size={12} color={colors.faint}>
          关注{they}，在「关注」查看动态
        </Txt>
      </Tap>
    </>
  );
  return (
    <Card width={335} buttons={buttons}>
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        {they}和你很般配
      </Txt>
      <View style={s.people}>
        {state.introduceList.map((user) => (
          <IntroduceCard key={user.id} state={state} user={user} />
        ))}
      </View>
    </Card>
  );
}

function IntroduceCard({ state, user }: { state: LoginIntroduceFollow; user: UserInfo }) {
  const { nick, age, gender, location, liveinfo, onlineStatus } = user;
  const isSelected = state.isSelected(user);
  return (
    <Tap sinks guard role="button" aria-label={nick} onPress={() => void openIntroduced(user)}>
      <FaceTile user={user} width={149} height={149} radius={12} shade={64}>
        <View style={s.about}>
          <View style={s.line}>
            <Txt size={14} weight={600} color={colors.white} lines={1} style={s.nick}>
              {nick}
            </Txt>
            {liveinfo?.liveId ? (
              <Svga src="images/live_white.svga" style={s.live} />
            ) : (
              onlineStatus === 0 && <View style={s.online} />
            )}
          </View>
          <View style={s.line}>
            <SexAgeTagWidget age={age} gender={gender} height={14} />
            <GeneralTag text={getProvince(location)} color={colors.amber} />
            <GeneralTag text={traitOf(user)} color={colors.amber} />
          </View>
        </View>
      </FaceTile>
      <Tap
        role="checkbox"
        aria-checked={isSelected}
        aria-label={`选择${nick}`}
        onPress={() => state.clickChooseIntroduceCard(user)}
        style={s.check}
      >
        <Check isOn={isSelected} size={26} />
      </Tap>
    </Tap>
  );
}

/** The height of a man, the profession of a woman. */
function traitOf({ gender, height, profession }: UserInfo): string {
  if (gender === Gender.male) return height > 0 ? `${height}cm` : '';
  return gender === Gender.female && profession !== NO_PROFESSION ? profession : '';
}

const Check = ({ isOn, size }: { isOn: boolean; size: number }) => (
  <Img
    src={`images/login_introduce_${isOn ? 'all' : 'cancle'}_follow.png`}
    width={size}
    height={size}
    style={s.clear}
  />
);

const s = sheet({
  title: { marginTop: 22, marginBottom: 16, textAlign: 'center' },
  people: { flexDirection: 'row', flexWrap: 'wrap', gap: 9, marginHorizontal: 14 },
  about: { padding: 8, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  nick: { flexShrink: 1 },
  live: { width: 15, height: 15 },
  online: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.good },
  check: { position: 'absolute', right: 0, top: 0, padding: 7 },
  clear: { backgroundColor: 'transparent' },
  buttons: { flexDirection: 'row', gap: 12, marginHorizontal: 14, marginTop: 18 },
  greet: { flex: 1 },
  all: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6, height: 48 },
});
