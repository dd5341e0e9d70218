import { useId } from 'react';
import { View } from 'react-native';
import { registry } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { AlbumUserInfoController } from '#/components/photo_view/album_user_info_controller';
import { showPhotoView } from '#/components/photo_view/extend_photo_view';
import { buildHeroImageWidget } from '#/components/photo_view/hero_image';
import { settings } from '#/config/settings';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { FaceInfo } from '#/model/user_details';
import { showToastWidget } from '#/utils/toast/toast_util';
import { Case } from './kit';
import { person } from './people';

const SHAPES = ['800x800', '700x1100', '1200x700', '800x800', '640x1400', '800x600', '900x900', '800x1000', '1400x600'];
const photos = SHAPES.map((shape, i) => `${settings.server}/sandbox/scene/trip${i}_${shape}.png`);
const album = [person(1).portrait, ...photos.slice(1, 3)];
const broken = [photos[3] ?? '', `${settings.server}/sandbox/nowhere.png`];

const user = new UserInfo({
  id: 100022,
  nick: '林小鹿不吃草',
  portrait: person(1).portrait,
  gender: Gender.female,
  age: 25,
  location: '浙江·杭州',
  alinestatus: 0,
  faceInfo: new FaceInfo({ reality: 1 }),
});

export default function Photos() {
  return (
    <View style={s.whole}>
      <Case name="九张，双击或双指放大，拖开关闭">
        <Grid photos={photos} />
      </Case>
      <Case name="某人的相册">
        <Grid photos={album} user={user} />
      </Case>
      <Case name="加载失败">
        <Grid photos={broken} />
      </Case>
    </View>
  );
}

function Grid({ photos: shown, user: owner }: { photos: readonly string[]; user?: UserInfo }) {
  const own = useId(); // other rows show the same photos
  const open = (index: number) =>
    showPhotoView({
      photos: shown,
      index,
      className: own,
      user: owner,
      onFollow: () => registry.find(AlbumUserInfoController)?.followUser(),
      onSayHi: () => showToastWidget('打招呼'),
      onSendMsg: () => showToastWidget('发消息'),
      onUser: () => showToastWidget('看主页'),
    });
  return (
    <View style={s.grid}>
      {shown.map((address, i) => (
        <Tap key={address} onPress={() => open(i)} style={s.photo}>
          {buildHeroImageWidget(shown, i, 0, own, { width: 100, height: 100 })}
        </Tap>
      ))}
    </View>
  );
}

const s = sheet({
  whole: { gap: 16 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  photo: { borderRadius: 12, overflow: 'hidden' },
});
