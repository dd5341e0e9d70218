import { useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { useShown } from '#/base/shown';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { permissionUtil } from '#/components/permission_util';
import { QrCamera } from '#/platform/media/qr_camera';
import { Scanned } from './scanned';

/** Reads QR codes and opens what they hold. `liveId`: of the room from which it was opened. */
export default function CodeScannerPage({ liveId }: { liveId?: string }) {
  const page = useRoute();
  const isShown = useShown();
  const [scanned] = useState(() => new Scanned(page, liveId));
  const [camera, setCamera] = useState<'front' | 'back'>('front');
  const [isAllowed, setIsAllowed] = useState(false);
  useEffect(() => void permissionUtil.checkCameraPermission('扫描二维码').then(setIsAllowed), []);
  return (
    <View style={s.page}>
      <StatusBar barStyle="light-content" />
      {isAllowed && isShown && <QrCamera camera={camera} onRead={scanned.read} style={StyleSheet.absoluteFill} />}
      <View style={s.frame} />
      <Txt size={14} color={colors.white} style={s.hint}>
        将二维码放入框内
      </Txt>
      <Tap role="button" aria-label="返回" onPress={() => page.close()} style={[s.back, { top: screen.top + w(6) }]}>
        <Img src="images/setoff_icon.png" width={30} height={30} style={s.clear} />
      </Tap>
      <Tap
        role="button"
        aria-label="切换摄像头"
        onPress={() => setCamera(camera === 'front' ? 'back' : 'front')}
        style={s.flip}
      >
        <Icon name="camera-rotate-fill" size={26} color={colors.white} />
      </Tap>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.night },
  frame: { width: 300, height: 300, borderRadius: 20, borderWidth: 3, borderColor: colors.white },
  hint: { marginTop: 18 },
  back: { position: 'absolute', left: 14, width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  flip: {
    position: 'absolute',
    right: 20,
    top: 100,
    width: 50,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
