import { settings } from '#/config/settings';
import { provideMethods } from '#/platform/channel';

provideMethods('dorv_data_analytics', () => ({
  /** A record that doesn't get through is lost: it was of use for statistics only. */
  async track(record: Record<string, unknown>) {
    const body = JSON.stringify(record);
    await fetch(`${settings.hosts.analytics}/log/upload`, { method: 'POST', body }).catch(() => {});
  },
}));
