import { ScrollView, View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import type { Act } from '#/control/act';
import { realAuth } from '#/features/certification/real_auth_controller';
import { CertificationState } from './certification_state';

const BASIC = {
  tag: '基础认证',
  colour: colors.good,
  title: '真实头像认证',
  subtitle: '提升匹配成功率，放心交友',
  gains: { 认证标识: 'base_assest_head', 放心交友: 'base_attest_friend', 优先推荐: 'base_attest_recommend' },
};
const ADVANCED = {
  tag: '高级认证',
  colour: colors.accent,
  title: '真人实名认证',
  subtitle: '增加曝光，优先红娘牵线服务',
  gains: { 认证标识: 'high_attest_head', 增加曝光: 'high_attest_friend', 红娘牵线: 'high_attest_recommend' },
};

/** The two levels of certification: a real face, and then a real name. */
export default function AuthenticationPage() {
  const state = useModel(() => new CertificationState());
  useRedraw(realAuth());
  const ofFace = state.isFaceCertified ? '已完成认证' : state.isFaceBeingChecked ? '认证中' : undefined;
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="认证中心" />
      <ScrollView contentContainerStyle={{ padding: w(16), paddingBottom: w(32) + screen.bottom, gap: w(16) }}>
        <Level {...BASIC} act={state.face} state={ofFace} />
        <Level {...ADVANCED} act={state.identity} state={state.isIdentityCertified ? '已完成认证' : undefined} />
      </ScrollView>
    </View>
  );
}

interface LevelProps {
  tag: string;
  colour: string;
  title: string;
  subtitle: string;
  gains: Record<string, string>;
  act: Act<[]>;
  /** In place of the offer, once there is nothing left to do. */
  state?: string;
}

function Level({ tag, colour, title, subtitle, gains, act, state }: LevelProps) {
  return (
    <View style={s.card}>
      <View style={[s.tag, { backgroundColor: colour }]}>
        <Txt size={12} weight={500} color={colors.white}>
          {tag}
        </Txt>
      </View>
      <Txt size={20} weight={600} color={colors.ink}>
        {title}
      </Txt>
      <Txt size={14} color={colors.faint} style={s.subtitle}>
        {subtitle}
      </Txt>
      <View style={s.gains}>
        {Object.entries(gains).map(([name, picture]) => (
          <View key={name} style={s.gain}>
            <Img src={`images/${picture}.png`} width={52} height={52} />
            <Txt size={12} color={colors.muted}>
              {name}
            </Txt>
          </View>
        ))}
      </View>
      <JhButton text={state ?? '立即认证'} act={act} onPressed={state ? undefined : () => void act.run()} width={260} />
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  card: {
    alignItems: 'center',
    paddingTop: 40,
    paddingBottom: 24,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  tag: {
    position: 'absolute',
    left: 0,
    top: 0,
    height: 26,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderTopLeftRadius: 16,
    borderBottomRightRadius: 16,
  },
  subtitle: { marginTop: 6 },
  gains: { flexDirection: 'row', alignSelf: 'stretch', marginVertical: 24, paddingHorizontal: 16 },
  gain: { flex: 1, alignItems: 'center', gap: 8 },
});
