/*
 * Offers greetings from the server in a chat, either as a strip above the input or as a sheet of
 * options. Both views create a `Greetings` controller, which loads the texts when it starts and
 * sends the chosen one through a function that the view passes in. After sending, the strip loads
 * a new selection, while the sheet reports the choice and closes. The views redraw whenever a load
 * has ended.
 */
import { maidianApi } from '#/api/maidian';
import { matchAction } from '#/api/match_action';
import { Controller, useModel, useRedraw } from '#/base/controller';
import { type Route, showSheet } from '#/base/navigation';
import { record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { NoData } from '#/base/views/no_data';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import { Act } from '#/control/act';
import type { ChatController } from '#/features/chat/chat_controller';
import { Dadavav } from '#/model/dadavav';
import { readEach } from '#/utils/read_each';
import { heOrShe } from '#/utils/user_texts';
import { OptionSheet } from './option_sheet';

class Greeting extends record({ text: text('') }) {}

/** Greetings that the server proposes, a new selection each time. */
class Greetings extends Controller {
  sayHiTexts: readonly string[] = [];
  /**
   * The outcome of the latest load. It does not go back to 'loading' for another load, and a
   * failed one leaves the earlier texts in place.
   */
  phase: 'loading' | 'failed' | 'ready' = 'loading';
  readonly sending: Act<[at: number]>;

  constructor(say: (text: string) => Promise<unknown>) {
    super();
    // The text is looked up by its position when it is sent; a position that the list does not
    // have gives an empty text.
    const send = async (at: number) => void (await say(this.sayHiTexts[at] ?? ''));
    this.sending = this.own(new Act(send, { to: (at) => at }));
  }

  override onInit() {
    void this.getData();
  }

  /**
   * An arrow function, so that it keeps its `this` when it is passed on as `retry`.
   */
  readonly getData = async () => {
    const answer = await this.whileOpen(matchAction.doGetMatchSayHiText());
    const greetings = answer?.read(({ list }) => readEach(list, Greeting));
    // Drops greetings without a text: an empty one becomes [], which `flatMap` flattens to
    // nothing, so '嗨' and '' give just ['嗨'].
    if (greetings) this.sayHiTexts = greetings.flatMap((greeting) => greeting.text || []);
    this.phase = greetings ? 'ready' : 'failed';
    this.update();
  };
}

/** Greetings above the input. A tap sends one and loads others. */
export function MatchImSayHiWidget({ chat }: { chat: ChatController }) {
  // The function inside refers to `greetings` before it is assigned. This works because it runs
  // only at a tap, when `useModel` has long returned.
  const greetings = useModel(
    () =>
      new Greetings(async (words) => {
        await chat.composer.say(words, { forceCarryPush: true, isProposed: true });
        // Waits for the message, so the chips are not exchanged while one of them is being sent.
        await greetings.getData();
      }),
  );
  useRedraw(greetings);
  return (
    <Strip keyboardShouldPersistTaps="handled" style={s.strip} contentContainerStyle={s.chips}>
      {greetings.sayHiTexts.map((words, at) => (
        <Tap key={words} sinks guard role="button" onPress={() => void greetings.sending.run(at)} style={s.chip}>
          <Txt size={14} color={colors.muted}>
            {words}
          </Txt>
        </Tap>
      ))}
    </Strip>
  );
}

/**
 * The sheet hands its route to the widget, which closes it after sending.
 */
export const showGreetings = (chat: ChatController) =>
  void showSheet((route) => <MatchSayHiWidget chat={chat} route={route} />, { full: true });

function MatchSayHiWidget({ chat, route }: { chat: ChatController; route: Route }) {
  const greetings = useModel(
    () =>
      new Greetings(async (words) => {
        // A blank text is neither sent nor reported, and the sheet stays open.
        if (!words.trim()) return;
        await chat.composer.say(words, { isProposed: true });
        const [uid, to_uid] = [Dadavav.instance.currentLogonUser?.id, chat.user?.id].map(String);
        maidianApi.upload('anonymous_question_card_click', 'click', { uid, to_uid, type: 'greeting', answer3: words });
        // Reached only if `say` did not throw; otherwise the sheet stays open for another try.
        route.close();
      }),
  );
  useRedraw(greetings);
  // What stands in place of the options in each phase. While loading it is nothing, so that no
  // message about missing texts flashes up first.
  const nothing = {
    loading: null,
    failed: <NotLoaded what="文案" retry={greetings.getData} />,
    ready: <NoData text="暂无文案" hint="去给他/她打个招呼吧～" top={10} />,
  };
  // The index serves as the key, so it equals the position that `sending` runs with.
  return (
    <OptionSheet
      title={`选择一句话，给${heOrShe(chat.user, '她')}打个招呼吧！`}
      options={greetings.sayHiTexts.map((words, key) => ({ key, text: words }))}
      chosen={0}
      act={greetings.sending}
      onChoose={(at) => void greetings.sending.run(at)}
      empty={nothing[greetings.phase]}
    />
  );
}

/**
 * The minimum height of 54 is that of one filled row, 10 above, a chip of 40 and 4 below, so the
 * strip does not grow when the texts arrive.
 */
const s = sheet({
  strip: { flexGrow: 0 },
  chips: { paddingHorizontal: 16, paddingTop: 10, paddingBottom: 4, gap: 8, minHeight: 54 },
  chip: {
    height: 40,
    paddingHorizontal: 16,
    borderRadius: 20,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
});
