import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useModel } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { FieldGroup, FieldRow } from '#/components/answers/field_row';
import { CommonHeaderWidget } from '#/components/common_header';
import { trackConditionShow } from '#/control/track/track_personal';
import { EditVoicePlay } from '#/features/voice_signature/voice_plays';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { VOICE_APPROVED, VOICE_REFUSED, VOICE_UNKNOWN } from '#/model/user_details';
import { SaveButton } from '../save_button';
import { CONDITIONS } from './conditions';
import { MyFriendsConditionController } from './my_friends_condition_controller';

/** The conditions for a partner, and the voice that presents the user. */
export default function MyFriendsConditionsPage() {
  const route = useRoute();
  const state = useModel(() => new MyFriendsConditionController(route));
  useEffect(trackConditionShow, []);
  useBack(() => {
    void state.leave();
    return true;
  });
  const isWoman = Dadavav.instance.currentLogonUser?.gender === Gender.female;
  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title="征友条件"
        onBack={() => void state.leave()}
        action={<SaveButton act={state.saving} text="确认" onPress={() => void state.save()} />}
      />
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={{ paddingBottom: screen.bottom + w(40) }}>
        <FieldGroup title="征友条件">
          {CONDITIONS.filter(({ ofWomen }) => isWoman || !ofWomen).map((condition) => (
            <FieldRow
              key={condition.key}
              title={condition.title}
              value={condition.valueOf(state.editedUser)}
              placeholder={condition.placeholder}
              onPress={() => void state.answer(condition)}
            />
          ))}
        </FieldGroup>
        <Declaration state={state} />
      </ScrollView>
    </View>
  );
}

function Declaration({ state }: { state: MyFriendsConditionController }) {
  const { voiceInfo: voice } = state.editedUser;
  const status = voice?.voiceAuditStatus;
  const hasVoice = !!voice?.voiceSignature && status !== VOICE_REFUSED;
  const canChange = status === VOICE_APPROVED || status === VOICE_UNKNOWN;
  return (
    <FieldGroup title="征友宣言">
      {hasVoice ? (
        <View style={s.voice}>
          <EditVoicePlay voiceInfo={voice} />
          <View style={s.space} />
          {canChange ? (
            <Tap role="button" onPress={state.jumpToEditVoicePage} style={s.change}>
              <Txt size={14} color={colors.muted}>
                修改
              </Txt>
              <Img src="images/setup_forward.png" width={16} height={16} />
            </Tap>
          ) : (
            <Txt size={14} color={colors.faint}>
              语音签名审核中
            </Txt>
          )}
        </View>
      ) : (
        <Tap role="button" aria-label="录制征友宣言" onPress={state.jumpToEditVoicePage} style={s.voice}>
          <View style={s.microphone}>
            <Icon name="microphone-fill" size={20} color={colors.white} />
          </View>
          <View style={s.invitation}>
            <Txt size={16} weight={500} color={colors.ink}>
              说出你的征友条件
            </Txt>
            <Txt size={12} color={colors.faint}>
              添加语音获取更多曝光~
            </Txt>
          </View>
          <Img src="images/setup_forward.png" width={16} height={16} />
        </Tap>
      )}
    </FieldGroup>
  );
}

const s = {
  ...sheet({
    voice: { flexDirection: 'row', alignItems: 'center', height: 64, paddingHorizontal: 14 },
    microphone: {
      width: 40,
      height: 40,
      borderRadius: 20,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.accent,
      boxShadow: shadows.card,
    },
    invitation: { flex: 1, gap: 4, marginLeft: 12 },
    space: { flex: 1 },
    change: { flexDirection: 'row', alignItems: 'center', gap: 2, height: 44, paddingLeft: 16 },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.ground } }),
};
