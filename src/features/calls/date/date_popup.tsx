import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { opened, showQuestion } from '#/utils/dialog_util';
import type { CompanyDate, DateRequest } from './call_date';

interface DateProps {
  date: CompanyDate;
  request: DateRequest;
}

export const showDatePopup = (date: CompanyDate, request: DateRequest) =>
  opened(() => showQuestion(<ConfirmPopup date={date} request={request} />));

/** Who would go on a date, and who has agreed. The two answer here, the host watches. */
function ConfirmPopup({ date, request }: DateProps) {
  useRedraw(date);
  const route = useRoute();
  const { agreed, man, woman } = request;
  const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
  return (
    <Card>
      <Gradient colors={gradients.dawn} direction="down" style={s.card}>
        <Txt size={20} weight={600} color={colors.ink}>
          去viva约会
        </Txt>
        <View style={s.pair}>
          <Face user={woman} hasAgreed={agreed.has(woman.id)} />
          <Icon name="heart-fill" size={22} color={colors.accent} />
          <Face user={man} hasAgreed={agreed.has(man.id)} />
        </View>
        <Txt size={13} color={colors.faint}>
          房间为私密房间，其他观众无法进入
        </Txt>
        {!isWoman && (
          <Txt size={13} color={colors.faint} style={s.price}>
            {`${date.priceWords}${DorvZTConfigManager.instance.companyRoomCostPerMinute}钻石/分钟`}
          </Txt>
        )}
        <Operation date={date} request={request} />
        <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
          <Icon name="x-bold" size={16} color={colors.faint} />
        </Tap>
      </Gradient>
    </Card>
  );
}

const Face = ({ user, hasAgreed }: { user: UserInfo; hasAgreed: boolean }) => (
  <View style={s.person}>
    <Img
      src={dealWithImage(user.portrait, { width: 128 })}
      width={72}
      height={72}
      radius={36}
      placeholder="images/avatar_default.png"
    />
    <View style={[s.status, hasAgreed && s.agreed]}>
      <Txt size={12} color={hasAgreed ? colors.white : colors.muted}>
        {hasAgreed ? '已同意' : '待同意'}
      </Txt>
    </View>
    <Txt size={13} weight={500} color={colors.ink} lines={1} style={s.nick}>
      {user.nick}
    </Txt>
  </View>
);

function Operation({ date, request }: DateProps) {
  const { agreed, man, woman, secondsLeft } = request;
  const me = Dadavav.instance.currentLogonUser?.id ?? 0;
  const isGoing = [man.id, woman.id].includes(me);
  if (!date.mayAnswer(request))
    return (
      <View style={s.buttons}>
        <View style={s.waiting}>
          <Txt size={16} weight={500} color={colors.white} style={s.count}>
            {isGoing && agreed.has(me) ? `等待对方同意(${secondsLeft}s)` : `等待双方嘉宾同意(${secondsLeft})`}
          </Txt>
        </View>
      </View>
    );
  return (
    <View style={s.buttons}>
      <Tap sinks guard role="button" onPress={() => date.refuse()} style={s.refuse}>
        <Txt size={16} color={colors.ink}>
          拒绝
        </Txt>
      </Tap>
      <View style={s.agree}>
        <JhButton text={`同意(${secondsLeft}s)`} act={date.agreeing} onPressed={() => void date.agreeing.run()} />
      </View>
    </View>
  );
}

const s = sheet({
  card: { paddingTop: 24, paddingBottom: 20, paddingHorizontal: 20, alignItems: 'center' },
  pair: { marginTop: 20, marginBottom: 18, flexDirection: 'row', alignItems: 'center', gap: 14 },
  person: { width: 92, alignItems: 'center' },
  status: {
    height: 20,
    marginTop: -12,
    paddingHorizontal: 8,
    borderRadius: 10,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  agreed: { backgroundColor: colors.accent },
  nick: { marginTop: 6 },
  price: { marginTop: 6 },
  buttons: { marginTop: 20, alignSelf: 'stretch', flexDirection: 'row', gap: 12 },
  refuse: {
    width: 88,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.05)',
  },
  agree: { flex: 1 },
  waiting: {
    flex: 1,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(255, 45, 85, 0.7)',
  },
  count: { fontVariant: ['tabular-nums'] },
  close: {
    position: 'absolute',
    right: 2,
    top: 2,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
