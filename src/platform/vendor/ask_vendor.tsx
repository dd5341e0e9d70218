import { nav } from '#/base/navigation';
import { WebPage } from '#/base/views/web_page';
import { settings } from '#/config/settings';
import { PlatformError } from '#/platform/channel';
import { ownName } from '#/platform/own';
import { standIns, type Vendor, vendors } from './vendors';

/** Opens a vendor's page and gives its answer. Undefined if the user goes back or the page can't be reached. */
export async function askVendor<T extends object>(vendor: Vendor, page: string, about: Record<string, string> = {}) {
  if (!standIns) throw new PlatformError('unavailable', `This app comes without ${vendors[vendor]}`);
  const address = `${settings.server}/vendor/${vendor}/${page}?${new URLSearchParams({ ...about, as: ownName })}`;
  const isThere = await fetch(address, { method: 'HEAD' }).then(
    () => true,
    () => false,
  );
  if (!isThere) return; // a browser's error page has no way back
  return nav.pushView<T>((route) => (
    <WebPage url={address} channels={{ vendor: (answer) => route.close(JSON.parse(answer) ?? undefined) }} />
  ));
}
