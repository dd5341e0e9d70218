import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card, Words } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { opened, showQuestion } from '#/utils/dialog_util';
import type { PrivateConversion, PrivateRequest } from './private_conversion';

const GREEN = colors.good;
const GREY = colors.faint;

interface PopupProps {
  conversion: PrivateConversion;
  request: PrivateRequest;
}

/** Without a request the host has gone ahead already. */
export const showConfirmPopup = (conversion: PrivateConversion, request?: PrivateRequest) =>
  opened(() => showQuestion(<ConfirmPopupWidget conversion={conversion} request={request} />, { mustAnswer: true }));

function ConfirmPopupWidget({ conversion, request }: Partial<PopupProps> & Pick<PopupProps, 'conversion'>) {
  useRedraw(conversion);
  if (!request || conversion.isConverting) return <ConvertToLoadingWidget />;
  const { words, roomInfo } = conversion;
  const [host, ...others] = [...request.people].sort(
    (a, b) => orderOf(a, roomInfo.creatorId) - orderOf(b, roomInfo.creatorId),
  );
  return (
    <Card>
      <View style={s.card}>
        <Txt size={18} weight={600} color={colors.ink}>
          {words.title}
        </Txt>
        <Words size={14} color={colors.faint} style={s.tips}>
          {tipsOf(conversion, request)}
        </Words>
        <View style={s.people}>
          {[host, ...others].map(
            (user) =>
              user && (
                <Person
                  key={user.id}
                  user={user}
                  hasAgreed={request.agreed.has(user.id)}
                  color={user.id === roomInfo.creatorId ? colors.accent : GREEN}
                />
              ),
          )}
        </View>
        {words.hasRemark && <Remark conversion={conversion} />}
        <Operation conversion={conversion} request={request} />
      </View>
    </Card>
  );
}

/** The host first, then the man. */
const orderOf = ({ id, gender }: UserInfo, host: number) => (id === host ? 0 : gender === Gender.male ? 1 : 2);

function tipsOf({ roomInfo: { creatorId }, words }: PrivateConversion, { sendUser }: PrivateRequest): string {
  const me = Dadavav.instance.currentLogonUser?.id;
  if (sendUser.id === me) return '等待其他用户同意申请';
  if (sendUser.id === creatorId) return words.hostAsks;
  if (me === creatorId)
    return `${sendUser.gender === Gender.male ? '男' : '女'}嘉宾 ${sendUser.nick} ${words.guestAsks}`;
  return `聊的不错，嘉宾：${sendUser.nick}，邀请去专属房间聊聊`;
}

const Person = ({ user, hasAgreed, color }: { user: UserInfo; hasAgreed: boolean; color: string }) => (
  <View style={s.person}>
    <Img
      src={dealWithImage(user.portrait, { width: 72 })}
      width={72}
      height={72}
      radius={16}
      placeholder="images/avatar_default.png"
    />
    <View style={[s.status, { backgroundColor: hasAgreed ? color : GREY }]}>
      <Txt size={12} color={colors.white}>
        {hasAgreed ? '已同意' : '待同意'}
      </Txt>
    </View>
    <Txt size={14} color={colors.ink} lines={1} style={s.nick}>
      {user.nick}
    </Txt>
  </View>
);

/** What it costs, and what it does to the two guests. */
function Remark({ conversion: { room } }: Pick<PopupProps, 'conversion'>) {
  const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  const note = room.sayLove.transPrivateRoomHeartTips({ isNeedEncircle: true });
  return (
    <Words size={12} color={colors.faint} style={s.remark}>
      {room.isOwner && '注：男性用户每分钟消耗20钻石'}
      {room.isOwner && (
        <Txt size={12} color={colors.danger}>
          红娘获利0.8元
        </Txt>
      )}
      {!room.isOwner && isMan && '前30秒免费约会\n房间为私密房间，其他观众无法进入'}
      {note && `\n${note}`}
    </Words>
  );
}

function Operation({ conversion, request }: PopupProps) {
  const { secondsLeft } = request;
  if (!conversion.mayAnswer(request))
    return (
      <View style={[s.buttons, s.waiting]}>
        <Txt size={16} weight={500} color={colors.white} style={s.count}>
          {`等待对方同意(${secondsLeft}s)`}
        </Txt>
      </View>
    );
  return (
    <View style={s.buttons}>
      <Tap sinks guard role="button" onPress={() => conversion.refuse()} style={s.refuse}>
        <Txt size={16} color={colors.ink}>
          拒绝
        </Txt>
      </Tap>
      <View style={s.agree}>
        <JhButton
          text={`同意(${secondsLeft}s)${conversion.price}`}
          act={conversion.agreeing}
          onPressed={() => void conversion.agreeing.run()}
        />
      </View>
    </View>
  );
}

/** The host opens the other room. */
const ConvertToLoadingWidget = () => (
  <View style={s.loading}>
    <Img src="images/convert_loading.gif" width={162} height={98} style={s.clear} />
    <Txt size={14} color={colors.white}>
      正在转专属相亲...
    </Txt>
  </View>
);

const s = sheet({
  card: { paddingTop: 24, paddingBottom: 20, paddingHorizontal: 20, alignItems: 'center' },
  tips: { marginTop: 8 },
  people: { marginTop: 18, flexDirection: 'row', justifyContent: 'center', gap: 12 },
  person: { width: 78, alignItems: 'center' },
  status: {
    height: 20,
    marginTop: -12,
    paddingHorizontal: 7,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: colors.white,
    justifyContent: 'center',
  },
  nick: { marginTop: 4 },
  remark: { marginTop: 14 },
  buttons: { marginTop: 18, height: 44, alignSelf: 'stretch', flexDirection: 'row', gap: 12 },
  waiting: { borderRadius: 22, alignItems: 'center', justifyContent: 'center', backgroundColor: GREY },
  count: { fontVariant: ['tabular-nums'] },
  refuse: {
    width: 88,
    height: 44,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: colors.off,
    alignItems: 'center',
    justifyContent: 'center',
  },
  agree: { flex: 1 },
  loading: {
    width: 200,
    height: 160,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: 'rgba(0, 0, 0, 0.8)',
  },
  clear: { backgroundColor: 'transparent' },
});
