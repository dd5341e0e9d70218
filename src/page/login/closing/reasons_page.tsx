import { ActivityIndicator, View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { useModel } from '#/base/controller';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { FormScroll } from '#/base/views/form_scroll';
import { Img } from '#/base/views/img';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { ReasonsState } from './reasons_state';

const LONGEST = 100;

/** Asks why the user closes the account. */
export default function CancellationReasonsPage() {
  const state = useModel(() => new ReasonsState());
  const keyboard = useKeyboardHeight();
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="注销原因" />
      <FormScroll
        keyboardDismissMode="on-drag"
        contentContainerStyle={{ paddingHorizontal: w(16), paddingBottom: keyboard + screen.bottom + w(32) }}
      >
        <BesideFields>
          <Heading text="请选择注销的原因(必选)" />
          <Reasons state={state} />
          <View style={s.gap} />
          <Heading text="补充说明 (选填)" />
          <View style={s.card}>
            <Input
              multiline
              aria-label="补充说明"
              value={state.remark}
              onChangeText={state.write}
              limit={LONGEST}
              placeholder="请输入您的建议或吐槽,我们将认真聆听您的心声"
              size={16}
              color={colors.ink}
              style={s.remark}
            />
            <Txt size={12} color={colors.faint} style={s.count}>
              {countCharacters(state.remark)}/{LONGEST}
            </Txt>
          </View>
          <JhButton text="下一步" width={260} onPressed={state.next} style={s.next} />
        </BesideFields>
      </FormScroll>
    </View>
  );
}

function Reasons({ state }: { state: ReasonsState }) {
  if (!state.reasons?.length)
    return (
      <View style={[s.card, s.waiting]}>
        {state.reasons ? (
          <NotLoaded isLarge what="注销原因" retry={state.load} />
        ) : (
          <ActivityIndicator color={colors.accentSoft} />
        )}
      </View>
    );
  return (
    <View role="radiogroup" style={s.card}>
      {state.reasons.map((reason, i) => {
        const isSelected = reason === state.selected;
        return (
          <Tap key={reason.id} role="radio" aria-checked={isSelected} onPress={() => state.select(reason)}>
            <View style={[s.reason, i > 0 && s.parted]}>
              <Txt size={16} color={colors.ink} lines={1} style={s.words}>
                {reason.desc}
              </Txt>
              <Img src={`images/checkbox_${isSelected ? 'checked' : 'normal'}.png`} width={20} height={20} />
            </View>
          </Tap>
        );
      })}
    </View>
  );
}

const Heading = ({ text }: { text: string }) => (
  <Txt size={14} color={colors.faint} style={s.heading}>
    {text}
  </Txt>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  heading: { marginTop: 12, marginBottom: 10, marginLeft: 4 },
  card: { borderRadius: 16, overflow: 'hidden', backgroundColor: colors.card },
  waiting: { height: 150, justifyContent: 'center' },
  reason: { height: 50, marginLeft: 16, paddingRight: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  parted: { borderTopWidth: 0.5, borderColor: colors.line },
  words: { flex: 1 },
  gap: { height: 18 },
  remark: { height: 112, padding: 16, paddingBottom: 4, lineHeight: 22, textAlignVertical: 'top' },
  count: { alignSelf: 'flex-end', paddingRight: 14, paddingBottom: 10, fontVariant: ['tabular-nums'] },
  next: { marginTop: 20, alignSelf: 'center' },
});
