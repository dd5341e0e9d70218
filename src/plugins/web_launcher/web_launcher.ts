import { type CallBack, MethodChannel } from '#/platform/channel';

const channel = new MethodChannel('com.tesmar.morva/webview');
/** The time in milliseconds that the web page needs to close. */
const SETTLES = 300;

export interface LaunchOptions {
  title?: string;
  needShowNativeTitleBar?: boolean;
}

export const canLaunch = async (url: string): Promise<boolean> =>
  /^https?:\/\//.test(url) && (await channel.invoke<boolean>('canLaunch', { url }));

/** Opens a web page in a native view over the whole app. `handler` gets its messages. */
export function launch(
  url: string,
  handler: CallBack,
  { title = '', needShowNativeTitleBar = false }: LaunchOptions = {},
): Promise<boolean> {
  channel.setHandler(async (method, args) => {
    if (method === 'JumpPage') void closeWebView();
    await new Promise((done) => setTimeout(done, SETTLES));
    return handler(method, args);
  });
  return channel.invoke('launch', {
    url,
    title,
    needShowNativeTitleBar,
    fitSystemUI: true,
    needAtom: true,
    useSafariVC: /^\s*https?:/i.test(url),
    enableJavaScript: false,
    enableDomStorage: false,
    universalLinksOnly: false,
    headers: {},
  });
}

export function closeWebView(): Promise<void> {
  channel.setHandler(undefined);
  return channel.invoke('closeWebView');
}
