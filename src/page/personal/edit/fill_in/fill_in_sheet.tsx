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
  const state = useModel(() => new FillInState(route, user, first));
  useBack(() => true);
  return (
    <Panel foot={20}>
      <SheetHead
        title={state.page?.question.title ?? ''}
        note="资料越完整，关注您的异性越多，越容易相亲成功哦～"
        before={
          <Txt size={14} color={colors.faint} style={s.count}>
            {state.index + 1}/{state.pages.length}
          </Txt>
        }
        onClose={state.close}
      />
      <View key={state.page?.question.key} style={s.wheels}>
        {state.page?.picker.makePicker()}
      </View>
      <View style={s.foot}>
        {state.index > 0 && <JhButton text="返回上一个" kind="quiet" onPressed={state.goBack} style={s.button} />}
        <JhButton
          guard
          text={state.index > 0 && state.isLast ? '保存 并退出' : '保存 并进入下一个'}
          onPressed={state.save}
          style={s.button}
        />
      </View>
    </Panel>
  );
}

const s = sheet({
  count: { marginLeft: 20, fontVariant: ['tabular-nums'] },
  wheels: { height: 232, justifyContent: 'center' },
  foot: { flexDirection: 'row', gap: 12, paddingHorizontal: 20 },
  button: { flex: 1 },
});
