import { ActivityIndicator, View } from 'react-native';
import { Controller, useModel } from '#/base/controller';
import { nav } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';
import type { LogUploadEvent } from '#/plugins/dorv_log_uploader/dorv_log_uploader';
import { TesmarNetwork } from '#/plugins/tesmar_network/tesmar_network';
import { LogUploader } from '#/utils/log_uploader';
import { isNetworkDebugEnable, setNetworkDebugEnable } from '#/utils/prefs/login';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Version and slogan of the app. Shaking the phone here uploads its log. */
export default function AboutPage() {
  const state = useModel(() => new Maintenance());
  const { projectVersion, buildNumber, channel } = Dadavav.instance;
  return (
    <View style={s.page}>
      <CommonHeaderWidget />
      <View style={s.about}>
        <Img src="images/logo.png" width={96} height={96} style={s.clear} />
        <Txt size={18} weight={500} color={colors.ink} style={s.slogan}>
          同城畅聊 暖柚相伴
        </Txt>
        <Tap onPress={() => state.tapVersion()}>
          <Txt size={14} color={colors.faint}>{`version ${projectVersion} build ${buildNumber}`}</Txt>
        </Tap>
        <Txt size={14} color={colors.faint}>{`channel ${channel}`}</Txt>
      </View>
      <View style={s.upload}>{state.isUploading && <ActivityIndicator color={colors.accentSoft} />}</View>
      <Tap guard role="link" onPress={() => void nav.push('/privacy')} style={s.privacy}>
        <Txt size={14} color={colors.link}>
          同城暖柚用户隐私协议
        </Txt>
      </Tap>
    </View>
  );
}

const ENOUGH = 10;

class Maintenance extends Controller {
  isUploading = false;
  #taps = 0;

  override onInit() {
    LogUploader.registerUploadListener('about', (event) => this.#hear(event));
    LogUploader.registerShake();
    this.atClose(() => {
      LogUploader.unregisterUploadListener('about');
      LogUploader.unRegisterShake();
    });
  }

  #hear({ event, url }: LogUploadEvent) {
    if (event === 'start' && hostPlatform() === 'android') void TesmarNetwork.setLogEnable(true);
    this.isUploading = event !== 'result';
    this.update();
    if (event === 'result' && url) showToastWidget(`日志上传成功，并已复制到剪切板。\n${url}`);
  }

  /** Ten taps turn on the network log, from the next start on. */
  tapVersion() {
    if (isNetworkDebugEnable()) return void showToastWidget('网络调试模式已开启');
    if (++this.#taps < ENOUGH) return;
    showToastWidget('网络调试模式已开启,请重启应用生效');
    setNetworkDebugEnable();
  }
}

const s = {
  ...sheet({
    clear: { backgroundColor: 'transparent' },
    about: { alignItems: 'center', marginTop: 56, gap: 8 },
    slogan: { letterSpacing: 2, marginTop: 8 },
    upload: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    privacy: { height: 48, marginBottom: 60, alignSelf: 'center', justifyContent: 'center' },
  }),
  page: { flex: 1, paddingBottom: screen.bottom, backgroundColor: colors.card } as const,
};
