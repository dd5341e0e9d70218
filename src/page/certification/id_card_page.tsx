import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { Input } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { AttestHead } from './attest_head';
import { type IdCardArgs, IdCardState } from './id_card_state';

/** Asks for a name and an identity number, and checks them against the user's face. */
export default function AttestIdCard(args: IdCardArgs) {
  const state = useModel(() => new IdCardState(args));
  return (
    <BesideFields style={s.page}>
      <SoftLight />
      <AttestHead />
      <View style={s.card}>
        <Field
          label="真实姓名"
          hint="请输入您的真实姓名"
          value={state.shownName}
          onChange={(text) => state.typeName(text)}
          isLocked={state.isLocked}
        />
        <View style={s.line} />
        <Field
          label="身份证号码"
          hint="请输入您的身份证号码"
          value={state.shownNumber}
          onChange={(text) => state.typeNumber(text)}
          isLocked={state.isLocked}
        />
      </View>
      <JhButton
        guard
        text="下一步"
        width={260}
        isPale={!state.canGoOn}
        act={state.submit}
        onPressed={() => state.submit.run()}
        style={s.button}
      />
    </BesideFields>
  );
}

interface FieldProps {
  label: string;
  hint: string;
  value: string;
  onChange: (text: string) => void;
  isLocked: boolean;
}

const Field = ({ label, hint, value, onChange, isLocked }: FieldProps) => (
  <View style={s.field}>
    <Txt size={16} weight={500} color={colors.ink} style={s.label}>
      {label}
    </Txt>
    <Input
      aria-label={label}
      value={value}
      onChangeText={onChange}
      placeholder={hint}
      readOnly={isLocked}
      autoCorrect={false}
      size={16}
      color={isLocked ? colors.muted : colors.ink}
      style={[s.input, { height: w(56) }]}
    />
  </View>
);

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  card: {
    marginTop: 20,
    marginHorizontal: 16,
    paddingHorizontal: 16,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  line: { height: 1, backgroundColor: colors.ground },
  field: { flexDirection: 'row', alignItems: 'center' },
  label: { width: 92 },
  input: { flex: 1 },
  button: { marginTop: 36, alignSelf: 'center' },
});
