import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { settings } from '#/config/settings';
import { EventChannel, MethodChannel } from '#/platform/channel';
import { SpineTexture } from '#/platform/channels/spine';
import { files } from '#/platform/storage/files';
import { payWithAlipay } from '#/platform/vendor/alipay';
import { carrier } from '#/platform/vendor/carrier';
import { store } from '#/platform/vendor/store';
import { wechat } from '#/platform/vendor/wechat';

const log = `${files.cache}/lab.txt`;
const here = settings.server;
const notice = {
  title: '苏念',
  desc: '在吗？',
  uid: '100001',
  deeplink: 'quelvar://com.tesmar.morva/im_screen?target_id=100001',
};

/** Each method of each channel, with arguments to try. */
const methods: Record<string, Record<string, unknown>> = {
  tesmar_network: {
    get: { url: `${here}/sandbox/place?latitude=30&longitude=120` },
    post: { url: `${here}/api/gift/none`, body: { uid: 7 } },
    put: { url: `${here}/api/gift/none`, body: {} },
    upload: { url: `${here}/upload/image`, filePath: log },
    uploadWithType: { type: 'txt', filePath: log, opt: 'avatar', task: '1' },
    download: { url: `${here}/web_page.js`, filePath: `${files.cache}/lab.js` },
    setLogEnable: { enableLog: true },
  },
  logger: { log: { level: 1, log: 'a line' } },
  dorv_log_uploader: {
    init: { uid: '7', updateResultUrl: `${here}/api/client/diagnosis/log/collection/result/update` },
    addPath: log,
    upload: undefined,
    registerShake: undefined,
    unRegisterShake: undefined,
    confirmFetchResult: { effectUrl: 'x' },
  },
  dorv_data_analytics: { track: { eid: 'lab', etype: 'click' } },
  'com.tesmar.morva/trace_plugin': {
    dumpPlatformDuration: undefined,
    dumpHotStartStatus: undefined,
    dumpTraceEvent: undefined,
  },
  'com.tesmar.morva/device': { guardCaptureScreen: undefined, unGuardCaptureScreen: undefined },
  'com.tesmar.morva/network_diagnose': {
    startAnalyze: {
      uid: '7',
      config: { ping_list: [here, 'nowhere.invalid'], http_download_list: [{ url: `${here}/web_page.js` }] },
    },
    release: undefined,
  },
  'com.tesmar.morva/tesmar_push': { setupPush: undefined, bindUserId: { userId: 7 }, unBindUserId: { userId: 7 } },
  'com.tesmar.morva/push': { getPushLinkData: undefined },
  'com.tesmar.morva/local_notification': {
    sendNotificationWithMain: notice,
    sendNotificationWithLauncher: notice,
    cancelNotification: undefined,
    cancelAllNotification: undefined,
  },
  'com.tesmar.morva/badge': { updateBadgeCount: { count: 5 } },
  'com.tesmar.morva/account': { setUid: { uid: '7' }, checkIsChineseCharacter: { content: '暖柚' } },
  sign_in_app: { isAvailable: undefined, signInApp: { requests: [{ requestedScopes: ['email'] }] } },
  'com.tesmar.morva/beauty': {
    setBeautyWhite: { value: 0.5 },
    setFullBeautyParams: { beautyParams: { smooth: 0.7 } },
    setFaceReshapeEnable: { enable: true },
    loadSticker: { stickerZipPath: '' },
  },
  'com.tesmar.morva/method_tesmar_videocall_permissions': {
    checkFloatPermission: undefined,
    requestFloatPermission: undefined,
  },
  dorv_location: {
    hasLocationPermission: undefined,
    requestLocationPermission: undefined,
    updateAMapLocation: undefined,
  },
  tesmar_faceverify: {
    openCloudFaceService: { orderNo: '1' },
    verifyId: { id: '11010519491231002X' },
  },
  'com.tesmar.morva/shuzilm': { init: undefined, getStatus: undefined, getSmid: undefined, getOaid: undefined },
  'com.tesmar/oaid_plugin': { fetchDeviceIds: undefined },
  'com.tesmar.morva/hume': { getChannel: undefined },
  vas_dolly: { getChannel: undefined, getExternalStorageRootDirectory: undefined },
  'com.tesmar.morva/huawei_market_channel': { getMarketTrackId: undefined },
  'morva.channel.keyChain': { idfv: undefined },
  dorv_asa: { init: {}, uploadAttribution: undefined },
  'morva.channel.progressHud': { showHud: undefined, dismissHud: undefined },
  'spine.texture': {
    create: undefined,
    play: { id: 1, path: '/cache/rose', sender_avatar: `${here}/sandbox/portrait/100001.png` },
    stop: { id: 1 },
    release: { id: 1 },
  },
  'com.tesmar.morva/videogift': { start: { filePath: `${files.cache}/gift.mp4` }, stop: undefined },
  'com.dorv.besk/common_plugin': { build: {}, userDidLogin: { userID: 7, session: 'none' }, userDidLogout: 7 },
  'com.dorv.besk/connsdk_plugin': {
    subscribeGlobalBroadcast: undefined,
    unsubscribeGlobalBroadcast: undefined,
    subscribeMessage: { subscribeID: '880001' },
    unsubscribeMessage: { subscribeID: '880001' },
  },
  'com.tesmar.morva/webview': {
    canLaunch: { url: here },
    launch: { url: `${here}/sandbox/`, title: '沙盒', needShowNativeTitleBar: true },
    closeWebView: undefined,
  },
};

const events = [
  'dorv_log_uploader_url',
  'com.tesmar.morva/network_diagnose_event',
  'com.tesmar.morva/push_event',
  'com.tesmar.morva/shuzilmEvent',
  'com.tesmar/oaid_event',
  'com.tesmar.morva/videogift_event',
];

const vendors: Record<string, () => Promise<unknown>> = {
  'wechat.auth': () => wechat.auth('lab'),
  'wechat.pay': () => wechat.pay({ appId: '', partnerId: '', prepayId: 'none', nonceStr: '', timeStamp: '', sign: '' }),
  'wechat.share': () =>
    wechat.share({ scene: 1, title: '我在相亲呢', description: '过来给我捧场呀', thumbnail: '', link: '' }),
  'alipay.pay': () => payWithAlipay('none'),
  'carrier.login': () => carrier.login(),
  'store.buy': () => store.buy({ id: 'diamond_60' }, 'lab'),
};

/** Every channel with a button for each of its methods, and what came back. */
export default function ChannelsLab() {
  const [heard, setHeard] = useState<string[]>([]);
  const [texture, setTexture] = useState(0);
  useEffect(() => {
    void files.write(log, 'hello');
    const tell = (from: string) => (event: unknown) =>
      setHeard((old) => [`${from} ${text(event)}`, ...old].slice(0, 6));
    const ends = [
      ...events.map((name) => new EventChannel(name).listen(tell(name), tell(name))),
      wechat.onAnswer(tell('wechat')),
      store.onPurchases(tell('store')),
    ];
    for (const name of Object.keys(methods))
      new MethodChannel(name).setHandler(async (method, args) => tell(name)({ method, args }));
    return () => {
      for (const end of ends) end();
      for (const name of Object.keys(methods)) new MethodChannel(name).setHandler(undefined);
    };
  }, []);

  return (
    <View style={s.page}>
      <ScrollView contentContainerStyle={s.list}>
        {Object.entries(methods).map(([name, calls]) => (
          <Calls
            key={name}
            name={name}
            calls={Object.keys(calls)}
            run={async (method) => {
              const answer = await new MethodChannel(name).invoke<unknown>(method, calls[method]);
              if (name === 'spine.texture' && method === 'create') setTexture(1);
              return answer;
            }}
          />
        ))}
        <Calls name="vendors" calls={Object.keys(vendors)} run={async (name) => vendors[name]?.()} />
        <View style={s.spine}>
          <SpineTexture id={texture} />
        </View>
      </ScrollView>
      <View style={s.heard}>
        <Txt size={12} color={colors.muted} lines={8}>
          {heard.join('\n')}
        </Txt>
      </View>
    </View>
  );
}

const text = (value: unknown) => (value instanceof Error ? String(value) : JSON.stringify(value)) ?? 'nothing';

function Calls({ name, calls, run }: { name: string; calls: string[]; run: (call: string) => Promise<unknown> }) {
  const [answer, setAnswer] = useState<string>();
  const press = (call: string) =>
    run(call).then(
      (value) => setAnswer(`${call}: ${text(value)}`),
      (error) => setAnswer(`${call} ✗ ${error.code} ${error.message}`),
    );
  return (
    <View style={s.card}>
      <Txt size={14} weight={600} color={colors.ink}>
        {name}
      </Txt>
      <View style={s.calls}>
        {calls.map((call) => (
          <Tap key={call} style={s.call} onPress={() => press(call)}>
            <Txt size={12} color={colors.accent}>
              {call}
            </Txt>
          </Tap>
        ))}
      </View>
      {answer && (
        <Txt size={12} color={colors.muted} lines={6}>
          {answer}
        </Txt>
      )}
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  list: { padding: 12, paddingTop: 40, gap: 10 },
  card: { padding: 12, gap: 8, borderRadius: 16, backgroundColor: colors.card, boxShadow: shadows.card },
  calls: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  call: { paddingHorizontal: 10, paddingVertical: 6, borderRadius: 12, backgroundColor: 'rgba(255, 63, 116, 0.08)' },
  spine: { height: 300 },
  heard: { padding: 12, minHeight: 60, backgroundColor: colors.card },
});
