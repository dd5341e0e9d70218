import { View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { fastClickUtil } from '#/base/tap_guard';
import { colors, gradients } from '#/base/theme';
import { Img } from '#/base/views/img';
import { untilTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { EmbedPage } from '#/features/web/embed_page';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { Lover } from '#/model/user_base';
import type { UserCard } from '../user_card';
import { SmallCard } from './small_card';

class Couple extends Controller {
  lover?: Lover;
  isKnown = false;

  constructor(readonly user: UserInfo) {
    super();
    this.lover = user.lover;
  }

  override async onInit() {
    const load = (forceUpdate: boolean) =>
      UserCacheManager.instance.loadUserInfo(this.user.id, { source: 'couple_card', forceUpdate });
    const user = await untilTold(this, async () => {
      const known = await load(false);
      return known?.canUsedDirectly ? known : load(true);
    });
    if (!user) return;
    this.lover = user.lover;
    this.isKnown = true;
    this.update();
  }
}

/** With whom somebody is a couple. */
export function CoupleCardWidget({ card: { userInfo, route } }: { card: UserCard }) {
  const { lover, isKnown } = useModel(() => new Couple(userInfo));
  const open = () => {
    if (!fastClickUtil.isFastClick() && route.close()) showCoupleRule(userInfo.id);
  };
  return (
    <SmallCard
      badge={<Face lover={lover} />}
      title={lover?.level === 2 ? '白金情侣' : '情侣'}
      ground={gradients.rose}
      words={lover?.nick || (isKnown ? '虚位以待' : '…')}
      onPress={open}
    />
  );
}

const Face = ({ lover }: { lover?: Lover }) =>
  lover?.portrait ? (
    <View style={s.face}>
      <Img src={lover.portrait} width={28} height={28} radius={14} placeholder="images/avatar_default.png" />
      {!!lover.portraitFrame && <Img src={lover.portraitFrame} width={38} height={38} fit="fill" style={s.frame} />}
    </View>
  ) : (
    <Img src="images/couple_card_tag.png" width={30} height={30} style={s.clear} />
  );

/** How two become a couple. Others than the user may stand in its address: it doesn't say who looks at it. */
function showCoupleRule(uid: number) {
  const url = ConfigUrlTool.getUrl('/innerapp/couple-detail/index.html', {
    version: Dadavav.instance.projectVersion,
    uid,
  });
  void showSheet(<EmbedPage url={url} />, { full: true, draggable: false });
}

const s = sheet({
  face: { width: 30, height: 30, padding: 1, borderRadius: 15, backgroundColor: colors.card },
  frame: { position: 'absolute', left: -4, top: -4, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
});
