import type { Notifications } from './notifications';

const shown = new Map<string, Notification>();
const listeners = new Set<(link: string) => void>();

export const notifications: Notifications = {
  async show(id, { title, text, link }) {
    if (Notification.permission !== 'granted') return;
    const notice = new Notification(title, { body: text, tag: id });
    notice.onclick = () => {
      window.focus();
      notice.close();
      if (link) for (const listener of [...listeners]) listener(link);
    };
    notice.onclose = () => shown.delete(id);
    shown.set(id, notice);
  },
  async remove(id) {
    shown.get(id)?.close();
  },
  async removeAll() {
    for (const notice of [...shown.values()]) notice.close();
  },
  onOpen(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  async setBadge(count) {
    await navigator.setAppBadge?.(count);
  },
};
