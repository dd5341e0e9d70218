/*
 * Draws the body of one step of the card editor, choosing the layout by the kind of step it is
 * given: a list of questions, a text box or the photo tiles. Nothing is kept here: each value is
 * read from the `CardEditor` while rendering, and each tap or keystroke goes straight back to it.
 * A new value therefore shows only once the editor has taken it and the section is rendered again.
 */
import { Keyboard, View } from 'react-native';
import { countCharacters } from '#/base/characters';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Input } from '#/base/views/input';
import { Txt } from '#/base/views/txt';
import { FieldCard, FieldRow } from '#/components/answers/field_row';
import { PhotoTiles } from '#/components/photo_tiles';
import type { CardEditor } from './editor_state';
import { type CardQuestion, textOf } from './questions';
import type { CardStep, CardText } from './steps';

/** The content of a step. */
export function StepSection({ editor, step }: { editor: CardEditor; step: CardStep }) {
  // The kinds of `CardStep` have no tag field, so the presence of a key tells them apart and
  // narrows the type. What is left after both checks is the photo step.
  if ('questions' in step) return <Questions editor={editor} questions={step.questions} />;
  if ('field' in step) return <Words editor={editor} field={step.field} hint={step.hint} />;
  return (
    <View style={s.photos}>
      <PhotoTiles choice={editor.choice} size={102} isWall onAdd={editor.pickImage} />
      <Txt size={14} color={colors.muted} style={s.about}>
        请上传3-9张生活照
      </Txt>
      <Txt size={12} color={colors.faint}>
        上传本人真实的个人正脸照
      </Txt>
    </View>
  );
}

function Questions({ editor, questions }: { editor: CardEditor; questions: readonly CardQuestion[] }) {
  return (
    <View style={s.questions}>
      <FieldCard>
        {questions.map((question) => (
          <FieldRow
            key={question.key}
            title={question.label}
            value={textOf(editor, question)}
            placeholder="待完善"
            onPress={() => {
              // The keyboard may still be up from a text step, so it is put away before the
              // question is opened.
              Keyboard.dismiss();
              // The promise isn't awaited: the row shows the new answer through `textOf` at a
              // later render, not through a result here.
              void editor.answer(question);
            }}
          />
        ))}
      </FieldCard>
    </View>
  );
}

const MOST_CHARACTERS = 140;

/**
 * This doesn't cut the text. Over the limit, the border, the text and the counter turn to the
 * danger colour: 140 characters still look normal, 141 don't.
 */
function Words({ editor, field, hint }: { editor: CardEditor; field: CardText; hint: string }) {
  // A text that was never written is missing from `texts`; the empty string keeps the input
  // controlled and the count valid.
  const text = editor.texts[field] ?? '';
  const count = countCharacters(text);
  const isLong = count > MOST_CHARACTERS;
  return (
    <View style={[s.words, isLong && s.long]}>
      <Input
        multiline
        aria-label={hint}
        value={text}
        onChangeText={(typed) => editor.write(field, typed)}
        limit={MOST_CHARACTERS}
        placeholder={hint}
        color={isLong ? colors.danger : colors.ink}
        style={s.input}
      />
      <Txt size={12} color={isLong ? colors.danger : colors.faint} style={s.count}>
        {count}/{MOST_CHARACTERS}
      </Txt>
    </View>
  );
}

/**
 * `words` has a transparent border from the start, so `long` changes just its colour and the box
 * doesn't shift when the limit is passed.
 */
const s = sheet({
  questions: { marginHorizontal: 16 },
  photos: {
    marginTop: 14,
    marginHorizontal: 16,
    padding: 12,
    borderRadius: 16,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  about: { marginTop: 14, marginBottom: 4 },
  words: {
    marginTop: 14,
    marginHorizontal: 16,
    padding: 14,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: 'transparent',
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  long: { borderColor: colors.danger },
  input: { height: 138, lineHeight: 23, textAlignVertical: 'top' },
  count: { textAlign: 'right' },
});
