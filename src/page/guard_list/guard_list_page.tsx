import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { PageFoot } from '#/components/page_foot';
import { RowsView } from '#/components/rows_view';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { NobleManager } from '#/control/noble_manager';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { GiftRankUser } from '#/model/user_base';
import { hostPlatform } from '#/platform/host';
import { showToastWidget } from '#/utils/toast/toast_util';
import { GuardFace, isOwn, SelfTag } from './guard_face';
import { Guards } from './guards';
import { Podium } from './podium';

/** The guards of a user. Only that user can open the guards' pages from here. */
export default function GuardListPage({ userInfo }: { userInfo: UserInfo }) {
  const guards = useModel(() => new Guards(userInfo.id));
  const isOwnList = isMe(userInfo.id);
  return (
    <Gradient colors={gradients.rose} style={s.page}>
      <Img src="images/guard_bg.png" width={375} style={s.ground} />
      <Head nick={userInfo.nick ?? ''} />
      <Podium guards={guards} canOpen={isOwnList} />
      <View style={s.panel}>
        <RowsView
          list={guards}
          picture="images/live_rank_empty.png"
          nobody="等你来守护TA"
          top={24}
          onRefresh={undefined}
          footer={<View style={s.end} />}
          row={(guard) => <GuardRow guard={guard} canOpen={isOwnList} />}
          style={s.list}
        />
      </View>
      <HideButton />
    </Gradient>
  );
}

function Head({ nick }: { nick: string }) {
  return (
    <View style={[s.head, { marginTop: screen.top }]}>
      <BackArrow isWhite style={s.back} />
      <Txt size={18} weight={600} color={colors.white} lines={1} style={s.nick}>
        {nick}
      </Txt>
      <Txt size={18} weight={600} color={colors.white}>
        的守护榜
      </Txt>
      <Tap guard role="button" hitSlop={8} onPress={() => void nav.push('/guard_rule')} style={s.rule}>
        <Txt size={14} color={colors.white}>
          规则
        </Txt>
      </Tap>
    </View>
  );
}

function GuardRow({ guard, canOpen }: { guard: GiftRankUser; canOpen: boolean }) {
  const isHidden = guard.isSecret === 1;
  return (
    <View style={s.row}>
      <GuardFace guard={guard} size={40} canOpen={canOpen} />
      <View style={s.name}>
        {isHidden ? (
          <Img src="images/hidden_guard_name.png" width={92.5} style={s.clear} />
        ) : (
          <>
            <Txt size={16} weight={500} color={colors.ink} lines={1} style={s.shrinks}>
              {guard.nick}
            </Txt>
            <SexAgeTagWidget age={guard.age} gender={guard.gender} height={17} />
          </>
        )}
      </View>
      {isHidden && isOwn(guard) && <SelfTag />}
      <Txt size={16} weight={700} color={colors.muted} style={s.diamonds}>
        {guard.diamond ?? 0}
      </Txt>
      <Txt size={12} color={colors.faint}>
        钻石
      </Txt>
    </View>
  );
}

const HIDERS = [NobleManager.NobleEarl, NobleManager.NobleMarquis, NobleManager.NobleDuke, NobleManager.NobleKing];

/** VIP members and high ranks of the nobility can hide their names in such lists. */
function hide() {
  const { vipInfo, nobleInfo } = Dadavav.instance.currentLogonUser ?? {};
  if (vipInfo?.vip?.status === 1 || HIDERS.includes(nobleInfo?.noble ?? 0)) void nav.push('/personal/hiden_set');
  else if (hostPlatform() === 'ios') showToastWidget('开通贵族功能暂未开放');
  else void nav.push('/personal/noble', { defalut_open_tag: NobleManager.NobleEarl });
}

const HideButton = () => (
  <PageFoot>
    <Tap sinks guard role="button" onPress={hide}>
      <Gradient colors={gradients.gold} style={s.hide}>
        <Txt size={16} weight={600} color={colors.bronze}>
          隐身守护
        </Txt>
      </Gradient>
    </Tap>
  </PageFoot>
);

const s = {
  ...sheet({
    page: { flex: 1 },
    clear: { backgroundColor: 'transparent' },
    ground: { position: 'absolute', top: 0, left: 0, backgroundColor: 'transparent' },
    back: { position: 'absolute', left: 8, width: 44, height: 44, justifyContent: 'center' },
    nick: { flexShrink: 1 },
    rule: { position: 'absolute', right: 16, height: 44, justifyContent: 'center' },
    panel: { flex: 1, borderTopLeftRadius: 16, borderTopRightRadius: 16, backgroundColor: colors.card },
    list: { flex: 1 },
    end: { height: 24 },
    row: { height: 59, paddingHorizontal: 20, flexDirection: 'row', alignItems: 'center' },
    name: { flex: 1, marginLeft: 12, marginRight: 8, flexDirection: 'row', alignItems: 'center', gap: 4 },
    shrinks: { flexShrink: 1 },
    diamonds: { marginHorizontal: 4, fontStyle: 'italic' },
    hide: { width: 160, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  }),
  head: {
    height: w(44),
    paddingHorizontal: w(60),
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  } as const,
};
