import type { ReactNode } from 'react';
import { View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { GrowingInput } from '#/base/views/growing_input';
import { Input } from '#/base/views/input';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PhotoChoice } from '#/components/photo_choice';
import { PhotoTiles } from '#/components/photo_tiles';
import { SettingCard, SwitchRow } from '#/components/setting_rows';
import { ReportForm } from './report_form';

interface FormProps {
  form: ReportForm;
}

/** What the form asks for. Over a room there is less place: the proof comes last. */
export function ReportSections({ form }: FormProps) {
  const { isFullPage, scenes, showAmountInput: isFraud } = form.props;
  const proof = <PhotoSection title="上传证据" choice={form.evidence} isRequired={isFullPage} />;
  return (
    <>
      {isFraud && <Loss form={form} />}
      {isFullPage && proof}
      {isFraud && (
        <>
          <PhotoSection title="请上传其他平台的聊天截图" choice={form.chats} />
          <PhotoSection title="请上传转账截图" choice={form.transfers} />
          <Section title="对方其他平台联系方式" note={`${countCharacters(form.otherContact)}/50字`}>
            <View style={s.field}>
              <GrowingInput
                aria-label="对方其他平台联系方式"
                value={form.otherContact}
                onChangeText={(otherContact) => form.set({ otherContact })}
                limit={50}
                lineHeight={21}
                least={2}
                most={3}
                size={14}
                placeholder="请填写对方在其他平台上与您联系的联系方式（如 微信号 xxxxxxxxx）"
              />
            </View>
          </Section>
        </>
      )}
      <Section title="违规描述" note={`${countCharacters(form.description)}/200字`}>
        <View style={s.field}>
          <GrowingInput
            aria-label="违规描述"
            value={form.description}
            onChangeText={(description) => form.set({ description })}
            limit={200}
            lineHeight={21}
            least={3}
            most={7}
            size={14}
            placeholder="可描述具体过程和经历"
          />
        </View>
      </Section>
      {isFraud && (
        <Section title="请填写您的联系方式" isRequired>
          <View style={s.field}>
            <Input
              aria-label="请填写您的联系方式"
              value={form.ownContact}
              onChangeText={(ownContact) => form.set({ ownContact })}
              limit={digits(20)}
              size={14}
              placeholder="请填写您真实的联系方式，方便与您联系"
              style={s.line}
            />
          </View>
        </Section>
      )}
      {!isFullPage && proof}
      {scenes !== 'match_im' && (
        <SettingCard>
          <SwitchRow
            title="同时拉黑对方"
            value={form.pullBlack}
            onChange={(pullBlack) => form.set({ pullBlack })}
            isLast
          />
        </SettingCard>
      )}
    </>
  );
}

const digits = (most: number) => (text: string) => text.replace(/\D/g, '').slice(0, most);

const Loss = ({ form }: FormProps) => (
  <>
    <Section title="请填写被骗金额" isRequired>
      <View style={s.field}>
        <Input
          aria-label="请填写被骗金额"
          value={form.amount}
          onChangeText={(amount) => form.set({ amount })}
          limit={digits(10)}
          inputMode="numeric"
          size={14}
          placeholder="请填写您真实的转账金额，方便与您核对"
          style={s.line}
        />
      </View>
    </Section>
    <Section title="请选择被骗类型" isRequired>
      <View style={s.kinds}>
        {ReportForm.KINDS.map((kind) => {
          const isChosen = form.kinds.includes(kind);
          return (
            <Tap
              key={kind}
              guard
              role="checkbox"
              aria-checked={isChosen}
              onPress={() => form.toggleKind(kind)}
              style={[s.kind, isChosen && s.chosen]}
            >
              <Txt size={14} color={isChosen ? colors.white : colors.muted}>
                {kind}
              </Txt>
            </Tap>
          );
        })}
      </View>
    </Section>
  </>
);

function PhotoSection({ choice, ...section }: { title: string; choice: PhotoChoice; isRequired?: boolean }) {
  useRedraw(choice);
  return (
    <Section {...section} note={`${choice.photos.length}/${PhotoChoice.MOST}张`}>
      <PhotoTiles choice={choice} size={76} name={section.title} />
    </Section>
  );
}

interface SectionProps {
  title: string;
  /** How much of what is allowed is there. */
  note?: string;
  /** Only says so: nothing is refused. */
  isRequired?: boolean;
  children: ReactNode;
}

const Section = ({ title, note, isRequired, children }: SectionProps) => (
  <SettingCard>
    <View style={s.section}>
      <View style={s.heading}>
        <Txt size={16} weight={600} color={colors.ink} style={s.title}>
          {isRequired && <Txt color={colors.accent}>* </Txt>}
          {title}
        </Txt>
        <Txt size={12} color={colors.faint}>
          {note}
        </Txt>
      </View>
      {children}
    </View>
  </SettingCard>
);

const s = sheet({
  section: { padding: 14, gap: 12 },
  heading: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  field: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: 8, backgroundColor: colors.ground },
  line: { height: 26 },
  kinds: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  kind: {
    height: 40,
    paddingHorizontal: 16,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: colors.line,
    justifyContent: 'center',
  },
  chosen: { borderColor: colors.accent, backgroundColor: colors.accent },
});
