import { useEffect, useRef } from 'react';
import { Keyboard, type ScrollView, StyleSheet, View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { useModel } from '#/base/controller';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { BesideFields } from '#/base/views/beside_fields';
import { FormScroll } from '#/base/views/form_scroll';
import { Input } from '#/base/views/input';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { Txt } from '#/base/views/txt';
import { FieldGroup, FieldRow } from '#/components/answers/field_row';
import { CommonHeaderWidget } from '#/components/common_header';
import { Dadavav } from '#/model/dadavav';
import { SaveButton } from '../save_button';
import { CompletionBar } from './completion_bar';
import { EditPageShowType, EditPageState, NICK_TOO_LONG } from './edit_page_state';
import { PhotoWall } from './photo_wall';
import { BASICS, DETAILS, LOCATION, type Question } from './questions';

interface EditPageProps {
  showType?: EditPageShowType;
  source?: string;
}

/** Scrolled this far, the photos are out of sight. */
const PHOTOS = 413;

/** The editor of the user's own profile. */
export default function EditPage({ showType = EditPageShowType.none, source }: EditPageProps) {
  const route = useRoute();
  const state = useModel(() => new EditPageState(route, showType, source));
  const page = useRef<ScrollView>(null);
  const keyboard = useKeyboardHeight();
  useBack(() => {
    void state.leave();
    return true;
  });
  useEffect(() => {
    if (showType !== EditPageShowType.editInfo) return;
    const timer = setTimeout(() => page.current?.scrollTo({ y: w(PHOTOS) }), 400);
    return () => clearTimeout(timer);
  }, [showType]);

  return (
    <View style={s.page}>
      <CommonHeaderWidget
        title="编辑资料"
        onBack={() => void state.leave()}
        action={<SaveButton act={state.saving} text="保存" onPress={() => void state.save()} />}
      />
      <CompletionBar degree={state.degree} />
      <FormScroll
        ref={page}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: keyboard + screen.bottom + w(40) }}
      >
        <BesideFields>
          <PhotoWall state={state} />
          <Basics state={state} />
          <AboutMe state={state} />
          <FieldGroup title="详细资料" hint="完善详细资料，提高匹配成功率">
            <Questions state={state} questions={DETAILS} />
          </FieldGroup>
        </BesideFields>
      </FormScroll>
    </View>
  );
}

function Basics({ state }: { state: EditPageState }) {
  const isPlaced = !!Dadavav.instance.currentLogonUser?.location;
  return (
    <FieldGroup title="基本资料" hint="完善基本资料，让Ta更了解你">
      <FieldRow title="昵称" value={state.editedUser.nick} onPress={state.editNick} />
      {state.showNickTip && (
        <Txt size={12} color={colors.danger} style={s.nickTip}>
          {NICK_TOO_LONG}
        </Txt>
      )}
      <Questions state={state} questions={isPlaced ? BASICS.filter((one) => one !== LOCATION) : BASICS} />
    </FieldGroup>
  );
}

function Questions({ state, questions }: { state: EditPageState; questions: readonly Question[] }) {
  return questions.map((question) => (
    <FieldRow
      key={question.title}
      title={question.title}
      value={question.valueOf(state.editedUser)}
      onPress={() => {
        Keyboard.dismiss();
        void state.answer(question);
      }}
    />
  ));
}

const MOST_CHARACTERS = 140;

function AboutMe({ state }: { state: EditPageState }) {
  const text = state.editedUser.friendVoice;
  const isLong = countCharacters(text) > MOST_CHARACTERS;
  return (
    <FieldGroup title="关于我" hint="完善交友心声，找到更适合你的人">
      <Input
        multiline
        aria-label="关于我"
        value={text}
        onChangeText={(friend_voice) => state.change({ friend_voice })}
        placeholder="点击输入您的交友心声 (140字以内) "
        color={isLong ? colors.danger : colors.ink}
        style={[s.about, isLong && s.long]}
      />
    </FieldGroup>
  );
}

const s = {
  ...sheet({
    nickTip: { paddingHorizontal: 16, paddingBottom: 6, textAlign: 'right' },
    about: {
      height: 92,
      marginVertical: -6,
      padding: 15,
      lineHeight: 22,
      borderRadius: 16,
      borderWidth: 1,
      borderColor: 'transparent',
      textAlignVertical: 'top',
    },
    long: { borderColor: colors.danger },
  }),
  ...StyleSheet.create({ page: { flex: 1, backgroundColor: colors.ground } }),
};
