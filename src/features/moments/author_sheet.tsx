import { friendAction } from '#/api/friend_action';
import { Controller, useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { DynamicInfo } from '#/model/moment';
import { hostPlatform } from '#/platform/host';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import { authorFollows, hideAuthor, reportMoment } from './author_acts';
import { greetAuthor } from './greet';

/** What a reader can do about the author of a moment. */
export const showAuthorSheet = (moment: DynamicInfo) =>
  void showModalBottomSheetWithAlpha(<DynamicBottomDialog moment={moment} />, { full: true, dim: 0.5 });

function DynamicBottomDialog({ moment }: { moment: DynamicInfo }) {
  const route = useRoute();
  const { isFollowed } = useModel(() => new Relation(moment));
  const isReady = isFollowed !== undefined;
  return (
    <Panel>
      <Strip contentContainerStyle={s.items} style={s.row}>
        {isReady &&
          ITEMS.filter(({ when }) => when?.(moment, isFollowed) ?? true).map(({ picture, title, act }) => (
            <Tap
              key={title}
              guard
              role="button"
              onPress={() => {
                route.close();
                act(moment);
              }}
              style={s.item}
            >
              <Img src={`images/${picture}.png`} width={52} height={52} />
              <Txt size={12} color={colors.muted}>
                {title}
              </Txt>
            </Tap>
          ))}
      </Strip>
      <Tap guard role="button" onPress={() => route.close()} style={s.cancel}>
        <Txt size={16} color={colors.ink}>
          取消
        </Txt>
      </Tap>
    </Panel>
  );
}

interface Item {
  picture: string;
  title: string;
  when?: (moment: DynamicInfo, isFollowed: boolean) => boolean;
  act: (moment: DynamicInfo) => unknown;
}

const greet = ({ user }: DynamicInfo) => user && greetAuthor(user, {});

const ITEMS: readonly Item[] = [
  {
    picture: 'dynamic_attention',
    title: '关注',
    when: (_, isFollowed) => !isFollowed,
    act: (moment) => authorFollows.run(moment, 'attention_page'),
  },
  { picture: 'dynamic_send_msg', title: '发消息', when: ({ user }) => !!user?.isLike, act: greet },
  { picture: 'dynamic_say_hello', title: '打招呼', when: ({ user }) => !user?.isLike, act: greet },
  {
    picture: 'dynamic_no_interest',
    title: '不感兴趣',
    when: () => hostPlatform() === 'ios',
    act: hideAuthor,
  },
  { picture: 'dynamic_report', title: '举报', act: reportMoment },
];

/** Whether the user follows the author. The server is asked unless the moment says so. */
class Relation extends Controller {
  isFollowed?: boolean;

  constructor(readonly moment: DynamicInfo) {
    super();
    if (moment.isAuthorFollowed) this.isFollowed = true;
  }

  override async onInit() {
    if (this.isFollowed) return;
    const relation = await this.whileOpen(friendAction.doGetRelationLevel(this.moment.user?.id));
    this.isFollowed = !!relation?.isFollowing; // without an answer, the other items still show
    this.update();
  }
}

const s = sheet({
  row: { height: 122, flexGrow: 0 },
  items: { flexGrow: 1, justifyContent: 'center', gap: 26, paddingHorizontal: 24, paddingTop: 24 },
  item: { alignItems: 'center', gap: 8, width: 56 },
  cancel: {
    height: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 0.5,
    borderTopColor: colors.line,
  },
});
