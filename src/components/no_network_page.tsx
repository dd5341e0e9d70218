import { emiter } from '#/base/events';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

declare module '#/base/events' {
  interface AppEvents {
    'refresh-webview-page': undefined;
  }
}

/** Stands in for a web page while there is no network. A tap asks the page around it to try again. */
export function NoNetworkPage({ isSmall = false }) {
  const retry = () => emiter.emit('refresh-webview-page');
  if (isSmall)
    return (
      <Tap onPress={retry} style={s.page}>
        <Txt size={10}>无可用网络</Txt>
      </Tap>
    );
  return (
    <Tap onPress={retry} style={s.page}>
      <Img src="images/no_network_icon.png" width={180} height={149} fit="fill" />
      <Txt size={16} style={s.title}>
        无可用网络
      </Txt>
      <Txt size={14} style={s.words}>
        最遥远的距离就是没网
      </Txt>
    </Tap>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  title: { marginTop: 38, color: colors.ink },
  words: { marginTop: 12, color: colors.faint },
});
