import { screen } from '#/base/screen';
import { Dadavav } from '#/model/dadavav';
import { hostPlatform } from '#/platform/host';

/** The height of a view that fills the screen: one phone leaves out its status bar when it measures the window. */
export function getVideoViewHeight(height: number): number {
  const { manufacturer = '', model = '', sdkLevel } = Dadavav.instance.deviceData ?? {};
  const phone = `${manufacturer} ${model} ${sdkLevel}`.toLowerCase();
  return hostPlatform() === 'android' && phone === 'xiaomi mi 8 27' ? Math.trunc(height + screen.top) : height;
}
