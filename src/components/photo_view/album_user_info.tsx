import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { isOnline } from '#/components/presence';
import { AreaTagWidget, SexAgeTagWidget } from '#/components/tag/user_tags';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { AlbumUserInfoController, type RightItemShowType } from './album_user_info_controller';

export interface AlbumUserActions {
  onUser?: () => void;
  onSayHi?: () => void;
  onSendMsg?: () => void;
  onFollow?: () => void;
}

/** Below a user's photos: who it is, and a button for the next step. */
export function AlbumUserInfoWidget({ user, ...actions }: AlbumUserActions & { user: UserInfo }) {
  const state = useModel(() => new AlbumUserInfoController(user), true);
  const act: Record<RightItemShowType, (() => void) | undefined> = {
    sayHi: actions.onSayHi,
    sendMsg: actions.onSendMsg,
    follow: actions.onFollow,
  };
  const isCalm = state.getRightItemShowType !== 'follow';
  return (
    <Gradient colors={gradients.shade} direction="down">
      <Tap onPress={actions.onUser} style={s.bar}>
        <Who user={state.user} />
        <View style={s.right}>
          <Txt size={14} color={colors.white}>
            {[distanceOf(state.user), isOnline(state.user) && '在线'].filter(Boolean).join(' · ')}
          </Txt>
          <Tap sinks guard="own" role="button" onPress={() => act[state.getRightItemShowType]?.()}>
            <Gradient colors={isCalm ? gradients.dawn : gradients.accent} style={[s.button, isCalm && s.wide]}>
              <ActWords act={state.follow}>
                <Txt size={14} weight={500} color={isCalm ? colors.ink : colors.white}>
                  {state.rightItemTitle}
                </Txt>
              </ActWords>
            </Gradient>
          </Tap>
        </View>
      </Tap>
    </Gradient>
  );
}

function Who({ user }: { user: UserInfo }) {
  return (
    <View style={s.who}>
      <View>
        <Img src={user.portrait} placeholder="images/avatar_default.png" width={55} height={55} radius={27.5} />
        {isOnline(user) && <View style={s.online} />}
      </View>
      <View style={s.words}>
        <View style={s.line}>
          <Txt size={16} color={colors.white} lines={1} style={s.nick}>
            {shortened(user.nick, 5)}
          </Txt>
          <Certificate user={user} />
        </View>
        <View style={s.line}>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={16} />
          <AreaTagWidget text={user.location} height={16} />
        </View>
      </View>
    </View>
  );
}

/** The badge for a checked face, or for face and real name. */
function Certificate({ user: { faceInfo, userFlag = 0 } }: { user: UserInfo }) {
  if (faceInfo?.reality !== 1) return null;
  const name = userFlag & UserFlag.realName ? 'immortal_name_home' : 'immortal_portrait_home';
  return <Img src={`images/${name}.png`} width={61} height={16} radius={8} style={s.certificate} />;
}

function shortened(text = '', length: number) {
  const characters = Array.from(text);
  return characters.length > length ? `${characters.slice(0, length).join('')}...` : text;
}

/** The distance, or else the city. */
function distanceOf({ distance, location = '' }: UserInfo): string {
  if (distance) return distance;
  const [province, city] = location.split('·');
  return city && city !== province ? shortened(city, 3) : '';
}

const s = sheet({
  bar: {
    width: 375,
    height: 197,
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingTop: 30,
  },
  who: { height: 55, flexDirection: 'row', alignItems: 'center' },
  online: {
    position: 'absolute',
    right: 0,
    top: 38,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 0.5,
    borderColor: colors.white,
    backgroundColor: colors.good,
  },
  words: { marginLeft: 7, gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center' },
  nick: { maxWidth: 110 },
  certificate: { marginLeft: 4 },
  right: { alignItems: 'flex-end', gap: 7 },
  button: { width: 58, height: 29, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  wide: { width: 65 },
});
