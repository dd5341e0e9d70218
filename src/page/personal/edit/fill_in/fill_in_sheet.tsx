import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { showSheet, useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { UserInfo } from '#/model/user';
import { getFirstEnterEditPage, setFirstEnterEditPage } from '#/utils/prefs/profile';
import { FillInState } from './fill_in_state';
import { openQuestions, QUESTIONS } from './open_questions';

interface FillInSheetProps {
  /** As the editor has him. */
  user: UserInfo;
  /** The key of the question to begin with. */
  first?: string;
}

/** Asks one open question after the other, in place of a single one. False where that isn't worth it. */
export function fillIn(user: UserInfo, first: string): boolean {
  const open = openQuestions(user, first);
  if (open.length < 2 || open[0]?.key !== first) return false;
  show({ user, first });
  return true;
}

/** Asks for everything whoever comes to his empty profile for the first time, or for that very purpose (`isForced`). */
export function fillInAtFirst(user: UserInfo, isForced: boolean) {
  const { length } = openQuestions(user);
  const isEmpty = length === (user.getPersonalityTags.length ? QUESTIONS : QUESTIONS - 1);
  if (!length || !(isForced || (isEmpty && getFirstEnterEditPage()))) return;
  setFirstEnterEditPage();
  show({ user });
}

const show = (props: FillInSheetProps) =>
  void showSheet(<FillInSheet {...props} />, { full: true, dismissible: false, draggable: false });

function FillInSheet({ user, first }: FillInSheetProps) {
  const route = useRoute();
  const s = useModel(() => new FillInState(route, user, first));
  useBack(() => true);
  return (
    <Panel foot={20}>
      <View style={styles.head}>
        <Txt size={18} weight={600} color={colors.ink}>
          {s.page?.question.title}
        </Txt>
        <Txt size={12} color={colors.faint}>
          资料越完整，关注您的异性越多，越容易相亲成功哦～
        </Txt>
        <Tap role="button" aria-label="关闭" onPress={s.close} style={styles.close}>
          <Icon name="x-bold" size={18} color={colors.faint} />
        </Tap>
        <Txt size={14} color={colors.faint} style={styles.count}>
          {s.index + 1}/{s.pages.length}
        </Txt>
      </View>
      <View key={s.page?.question.key} style={styles.wheels}>
        {s.page?.picker.makePicker()}
      </View>
      <View style={styles.foot}>
        {s.index > 0 && (
          <Tap sinks role="button" onPress={s.goBack} style={[styles.button, styles.back]}>
            <Txt size={16} weight={500} color={colors.accent}>
              返回上一个
            </Txt>
          </Tap>
        )}
        <Tap guard sinks role="button" onPress={s.save} style={[styles.button, styles.save]}>
          <Txt size={16} weight={600} color={colors.white}>
            保存{' '}
            <Txt size={14} weight={400} color={colors.white}>
              {s.index > 0 && s.isLast ? '并退出' : '并进入下一个'}
            </Txt>
          </Txt>
        </Tap>
      </View>
    </Panel>
  );
}

const styles = sheet({
  head: {
    alignItems: 'center',
    gap: 8,
    paddingTop: 22,
    paddingBottom: 16,
    borderBottomWidth: 0.5,
    borderColor: colors.line,
  },
  close: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { position: 'absolute', left: 18, top: 25, fontVariant: ['tabular-nums'] },
  wheels: { height: 232, justifyContent: 'center' },
  foot: { flexDirection: 'row', gap: 12, paddingHorizontal: 20 },
  button: { flex: 1, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  back: { borderWidth: 1, borderColor: colors.accent },
  save: { backgroundColor: colors.accent },
});
