import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { ForeignPage } from '#/base/views/foreign_page';
import { Svga, type SvgaHandle } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';
import { VideoWindow } from '#/base/views/video_window';
import { WebPage, type WebPageHandle } from '#/base/views/web_page';
import { GradientCircularProgressIndicator } from '#/components/animation/progress_ring';
import { RollingText } from '#/components/animation/rolling_text';
import { QvTypewriterAnimatedText } from '#/components/animation/typewriter_text';
import { settings } from '#/config/settings';
import { streamEngine } from '#/platform/stream/engine';
import { Button, Case } from './kit';

export default function Media() {
  const hearts = useRef<SvgaHandle>(null);
  const [value, setValue] = useState(0.7);
  return (
    <>
      <Case name="动画：循环，以及点一下放一次">
        <View style={s.row}>
          <Svga src="images/loading.svga" style={s.small} />
          <Svga src="images/live_red.svga" style={s.mark} />
          <Svga src="images/btn_sm.svga" style={s.wide} />
          <Svga ref={hearts} once src="images/live_room_say_love_heart_up.svga" style={s.high} />
          <Button name="送心" run={() => void hearts.current?.play()} />
        </View>
      </Case>
      <Case name="进度、滚动数字和打字">
        <View style={s.row}>
          <GradientCircularProgressIndicator
            radius={24}
            strokeWidth={6}
            value={value}
            colors={['#ffb45e', colors.accent, '#7b66f6']}
            backgroundColor={colors.ground}
          />
          <Button plain name="进一步" run={() => setValue(value >= 1 ? 0 : value + 0.15)} />
          <RollingText number={35} fontSize={24} color={colors.accent} />
          <QvTypewriterAnimatedText speed={350} pause={100} />
        </View>
      </Case>
      <Case name="视频和镜头">
        <View style={s.row}>
          <Camera />
        </View>
      </Case>
      <Web />
    </>
  );
}

/** What others would see of the user. */
function Camera() {
  const [id, setId] = useState(-1);
  useEffect(() => () => void streamEngine.publisher.enableCamera(false), []);
  const open = async () => {
    const { publisher } = streamEngine;
    await publisher.enableCamera(true);
    await publisher.startPreview();
    setId(await publisher.createPreview({ width: 120, height: 120 }));
  };
  if (id < 0) return <Button plain name="打开镜头" run={open} />;
  return (
    <View style={s.film}>
      <VideoWindow id={id} width={120} height={120} />
    </View>
  );
}

function Web() {
  const web = useRef<WebPageHandle>(null);
  const [heard, setHeard] = useState('网页还没说话');
  return (
    <Case name="网页">
      <WebPage ref={web} url={`${settings.server}/sandbox/web/first`} channels={{ Gallery: setHeard }} style={s.page} />
      <Txt size={14} color={colors.muted}>
        {heard}
      </Txt>
      <View style={s.row}>
        <Button
          name="改标题"
          run={() => web.current?.run("document.getElementById('title').textContent = '应用改的'")}
        />
        <Button plain name="后退" run={() => web.current?.back() || setHeard('没有上一页')} />
        <Button plain name="刷新" run={() => web.current?.reload()} />
      </View>
      <View style={s.foreign}>
        <ForeignPage url="https://elsewhere.example/" />
      </View>
    </Case>
  );
}

const s = sheet({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  small: { width: 60, height: 34 },
  mark: { width: 18, height: 18 },
  wide: { width: 116, height: 36 },
  high: { width: 36, height: 66 },
  film: { width: 120, height: 120, borderRadius: 16, overflow: 'hidden' },
  page: { width: 319, height: 130, borderRadius: 12, overflow: 'hidden', backgroundColor: colors.ground },
  foreign: { width: 319, height: 240 },
});
