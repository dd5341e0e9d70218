import { useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useModel } from '#/base/controller';
import { showDialog, useRoute } from '#/base/navigation';
import type { Json } from '#/base/record';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { giftBags } from '#/features/gifts/bag/new_user_introduce_manager';
import { followLink } from '#/features/links/follow';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import type { DuvarurModel } from '#/model/pendant';
import { getDuvarurUrlStatus, setDuvarurUrlStatus } from '#/utils/prefs/live_room';
import { showToastWidget } from '#/utils/toast/toast_util';
import { PagePendants, PendantsAt, type Pos } from './page_pendants';
import { isShort, PendantTip } from './pendant_tip';

const SCENES: { readonly [P in Pos]?: string } = { 0: '直播间', 1: '附近的人', 2: '大厅', 3: '消息' };

/** Small offers in the head of a page, one after the other: further down they would lie on what people came for. */
export function ActivityBtnSwiper({ pos }: { pos: Exclude<Pos, 0> }) {
  const { list } = useModel(() => new PagePendants(pos));
  return <Pendants list={list} pos={pos} size={IN_HEAD} />;
}

const IN_HEAD = 40;
/** On short screens they stand between the chat and the way to the mic. */
const IN_ROOM = isShort ? 44 : 60;

interface PendantsProps {
  list: readonly DuvarurModel[];
  pos: Pos;
  /** What the pages behind them are told of the room. */
  params?: Json;
  size?: number;
}

export function Pendants({ list, pos, params, size = IN_ROOM }: PendantsProps) {
  const [page, setPage] = useState(0);
  const pendants = list.filter(isDrawn);
  if (!pendants.length || isProfitHidden()) return null;
  const tipTitle = pos === PendantsAt.room ? pendants[page]?.title : undefined;
  return (
    <View>
      {tipTitle && <PendantTip key={tipTitle} title={tipTitle} />}
      <Carousel loop everyMs={3000} onPage={setPage} style={{ width: w(size), height: w(size) }}>
        {pendants.map((pendant) => (
          <Pendant key={`${pendant.picUrl} ${pendant.title}`} {...{ pendant, pos, params, size }} />
        ))}
      </Carousel>
      {pendants.length > 1 && (
        <View style={s.dots}>
          {pendants.map(({ picUrl, title }, at) => (
            <View key={`${picUrl} ${title}`} style={[s.dot, at === page && s.current]} />
          ))}
        </View>
      )}
    </View>
  );
}

/** Some name a view of their own, and there is none yet. */
const isDrawn = ({ picUrl }: DuvarurModel) =>
  !!picUrl && !(DorvZTConfigManager.instance.customSwiperItem && /[?&]widget=[^&]/.test(picUrl));

interface PendantProps extends Omit<PendantsProps, 'list'> {
  pendant: DuvarurModel;
  size: number;
}

/** Moves until it is tapped first on a day. */
function Pendant({ pendant, pos, params, size }: PendantProps) {
  const { animationPic, picUrl, title } = pendant;
  const [wasSeen, setSeen] = useState(() => !animationPic || getDuvarurUrlStatus(animationPic));
  const scene = SCENES[pos] ?? '';
  const tap = () => {
    open(pendant, scene, params);
    if (animationPic) setDuvarurUrlStatus(animationPic);
    setSeen(true);
    maidianApi.upload('pendant_click', 'click', { scene, title });
  };
  return (
    <Tap guard sinks role="button" aria-label={title} onPress={tap}>
      <Img src={wasSeen ? picUrl : animationPic} width={size} height={size} fit="contain" style={s.clear} />
    </Tap>
  );
}

/** What a tap opens, as the server counts it; any other number is a link. */
const [WEB_PAGE, PICTURE, GIFT_BAG] = [0, 1, 2];

function open({ height, jumpType, jumpUrl, title }: DuvarurModel, scene: string, queryParams?: Json) {
  if (jumpType === GIFT_BAG) return void giftBags().showNewUserIntroduceGiftBag('messagePage');
  if (!jumpUrl) return showToastWidget('当前版本暂不支持打开此类型挂件，请升级版本后重试');
  if (jumpType === WEB_PAGE) void WebPageDialog.show(jumpUrl, { height, queryParams });
  else if (jumpType === PICTURE) void showDialog(<ActivityPopWidget picture={jumpUrl} {...{ scene, title }} />);
  else followLink(jumpUrl);
}

/** A picture over the whole page. */
function ActivityPopWidget({ picture, scene, title }: { picture: string; scene: string; title?: string }) {
  const route = useRoute();
  const close = () => {
    route.close();
    maidianApi.upload('pendant_pop_click', 'click', { scene, title });
  };
  return (
    <Tap guard role="button" aria-label={title} onPress={close} style={[s.pop, { height: screen.height }]}>
      <Img src={picture} width={375} style={s.clear} />
    </Tap>
  );
}

const s = sheet({
  dots: { height: 8, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center', gap: 3 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: colors.off },
  current: { backgroundColor: colors.accentSoft },
  clear: { backgroundColor: 'transparent' },
  pop: { width: 375, justifyContent: 'center' },
});
