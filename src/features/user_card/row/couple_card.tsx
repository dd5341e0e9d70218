import { View } from 'react-native';
import { showSheet } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { fastClickUtil } from '#/base/tap_guard';
import { colors, gradients } from '#/base/theme';
import { Img } from '#/base/views/img';
import { useTold } from '#/control/until_told';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { EmbedPage } from '#/features/web/embed_page';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import type { Lover } from '#/model/user_base';
import type { UserCard } from '../user_card';
import { SmallCard } from './small_card';

/** With whom the user is a couple. A tap shows how two users become one. */
export function CoupleCardWidget({ card: { userInfo, route } }: { card: UserCard }) {
  const { lover } = useTold(() => loadUser(userInfo.id)) ?? userInfo;
  const open = () => {
    if (!fastClickUtil.isFastClick() && route.close()) showCoupleRule(userInfo.id);
  };
  return (
    <SmallCard
      badge={<Face lover={lover} />}
      title={lover?.level === 2 ? '白金情侣' : '情侣'}
      ground={gradients.rose}
      words={lover?.nick || '虚位以待'}
      onPress={open}
    />
  );
}

/** From the cache, unless it holds only part of the record. */
async function loadUser(uid: number) {
  const load = (forceUpdate: boolean) =>
    UserCacheManager.instance.loadUserInfo(uid, { source: 'couple_card', forceUpdate });
  const cached = await load(false);
  return cached?.canUsedDirectly ? cached : load(true);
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
