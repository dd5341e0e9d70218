import { useEffect } from 'react';
import { View } from 'react-native';
import { recommendAction } from '#/api/recommend_action';
import { registry, useModel } from '#/base/controller';
import type { Json } from '#/base/record';
import { screen, sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { RefreshCustomFooter } from '#/base/views/list_ends';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { AllLoaded } from '#/components/all_loaded';
import { CommonHeaderWidget } from '#/components/common_header';
import { jumpUtil } from '#/components/open_person';
import { RowsView } from '#/components/rows_view';
import { SexAgeTagWidget } from '#/components/tag/user_tags';
import { type Page, PagedRows } from '#/control/paged_rows';
import {
  trackImRecommend1v1MoreExposure,
  trackImRecommend1v1MorePersonClick,
  trackImRecommend1v1MorePersonClickVideo,
} from '#/control/track/track_recommended';
import { CallPill } from '#/features/calls/chat_views';
import { CallSource, videoCall } from '#/features/calls/video_call';
import { MessageController } from '#/features/conversations/message_controller';
import { RecommendedPeople } from '#/features/conversations/recommended_people';
import { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';

/** All whom the app proposes for a talk. It begins with those who stood in the row that led here. */
export default function SocialRecommendUser({ users }: { users: readonly UserInfo[] }) {
  const list = useModel(() => new People(users));
  useEffect(() => void trackImRecommend1v1MoreExposure(), []);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="推荐用户" />
      <RowsView
        list={list}
        columns={2}
        nobody="暂时没有推荐的人"
        row={(user, i) => <Person user={user} isLeft={i % 2 === 0} />}
        footer={
          <View style={{ paddingBottom: screen.bottom }}>
            <RefreshCustomFooter loading={false} noMore={list.rows.length > 0} noMoreBuilder={() => <AllLoaded />} />
          </View>
        }
        style={s.list}
      />
    </View>
  );
}

class People extends PagedRows<UserInfo> {
  /** Until there was an answer, the list goes on from these. */
  #given: readonly UserInfo[] | undefined;

  constructor(given: readonly UserInfo[]) {
    super();
    this.#given = given;
    this.arrange(() => given);
    this.isKnown = given.length > 0;
  }

  async load(page = 1) {
    const given = this.#given ?? [];
    const held = page === 1 ? given.length : this.rows.length;
    const size = this.#given ? 10 : 20;
    const answer = await recommendAction.doGetSocialRecommendUser(size, page, held);
    const read = ({ list, hasmore }: Json) => ({
      items: [...given, ...readEach(list, UserInfo)],
      next: hasmore === true ? page + 1 : undefined,
    });
    return answer.read(read) ?? answer;
  }

  /** After a pull, the row on the tab of messages shows the new people, too. */
  protected override took(_: Page<UserInfo, number>, isFirst: boolean) {
    const isPulled = isFirst && !this.#given;
    this.#given = undefined;
    if (isPulled) registry.find(MessageController)?.source(RecommendedPeople)?.setRecommendUsers(this.rows);
  }
}

function Person({ user, isLeft }: { user: UserInfo; isLeft: boolean }) {
  const look = () => {
    void jumpUtil.jumpToUserDataPage(user, { fromPage: 'social_recommend_page' });
    trackImRecommend1v1MorePersonClick(user.id);
  };
  const call = () => {
    trackImRecommend1v1MorePersonClickVideo(user.id);
    void videoCall(user, CallSource.recommendedPage);
  };
  return (
    <Tap sinks guard aria-label={user.nick} onPress={look} style={[s.person, isLeft && s.left]}>
      <Img src={user.portrait} width={SIDE} height={SIDE} placeholder="images/avatar_default.png" />
      <View style={s.online}>
        <View style={s.dot} />
        <Txt size={10} color={colors.white}>
          在线
        </Txt>
      </View>
      <Gradient colors={gradients.shade} direction="down" style={s.about}>
        <Txt size={14} weight={600} color={colors.white} lines={1}>
          {user.nick}
        </Txt>
        <View style={s.line}>
          <SexAgeTagWidget age={user.age} gender={user.gender} height={15} />
          <CallPill user={user} isOverPicture onPress={call} />
        </View>
      </Gradient>
    </Tap>
  );
}

const SIDE = 171.5;

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  list: { flex: 1 },
  person: { width: SIDE, height: SIDE, margin: 4, borderRadius: 16, overflow: 'hidden' },
  left: { marginLeft: 12 },
  online: {
    position: 'absolute',
    top: 8,
    right: 8,
    height: 18,
    paddingHorizontal: 7,
    borderRadius: 9,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    backgroundColor: colors.shade,
  },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.good },
  about: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: 24,
    paddingBottom: 9,
    paddingHorizontal: 10,
    gap: 4,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
