import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { showSheet, useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { SheetHead } from '#/components/sheet_head';
import type { UserInfo } from '#/model/user';
import { getFirstEnterEditPage, setFirstEnterEditPage } from '#/utils/prefs/profile';
import { FillInState } from './fill_in_state';
import { openQuestions, QUESTION_COUNT } from './open_questions';

interface FillInSheetProps {
  /** The editor's copy of the user. */
  user: UserInfo;
  /** The key of the question to begin with. */
  first?: string;
}

/** Asks `first` and all other open questions. False if `first` is answered, or the only one that is open. */
export function fillIn(user: UserInfo, first: string): boolean {
  const open = openQuestions(user, first);
  if (open.length < 2 || open[0]?.key !== first) return false;
  show({ user, first });
  return true;
}

/** Asks all questions on the first visit to an empty profile, or whenever there are open ones (`isForced`). */
export function fillInAtFirst(user: UserInfo, isForced: boolean) {
  const open = openQuestions(user).length;
  // Without tags to choose from, nobody is asked for one.
  const all = user.getPersonalityTags.length ? QUESTION_COUNT : QUESTION_COUNT - 1;
  const isFirstVisit = open === all && getFirstEnterEditPage();
  if (!open || !(isForced || isFirstVisit)) return;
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
      <SheetHead
        title={s.page?.question.title ?? ''}
        note="资料越完整，关注您的异性越多，越容易相亲成功哦～"
        before={
          <Txt size={14} color={colors.faint} style={styles.count}>
            {s.index + 1}/{s.pages.length}
          </Txt>
        }
        onClose={s.close}
      />
      <View key={s.page?.question.key} style={styles.wheels}>
        {s.page?.picker.makePicker()}
      </View>
      <View style={styles.foot}>
        {s.index > 0 && <JhButton text="返回上一个" kind="quiet" onPressed={s.goBack} style={styles.button} />}
        <JhButton
          guard
          text={s.index > 0 && s.isLast ? '保存 并退出' : '保存 并进入下一个'}
          onPressed={s.save}
          style={styles.button}
        />
      </View>
    </Panel>
  );
}

const styles = sheet({
  count: { marginLeft: 20, fontVariant: ['tabular-nums'] },
  wheels: { height: 232, justifyContent: 'center' },
  foot: { flexDirection: 'row', gap: 12, paddingHorizontal: 20 },
  button: { flex: 1 },
});
