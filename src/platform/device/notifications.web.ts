import type { Notice, Notifications } from './notifications';

const coming = new Map<string, ReturnType<typeof setTimeout>>();
const shown = new Map<string, Notification>();
const listeners = new Set<(link: string) => void>();

function show(id: string, { title, text, link }: Notice) {
  if (Notification.permission !== 'granted') return;
  const notice = new Notification(title, { body: text, tag: id });
  notice.onclick = () => {
    window.focus();
    notice.close();
    if (link) for (const listener of [...listeners]) listener(link);
  };
  notice.onclose = () => shown.delete(id);
  shown.set(id, notice);
}

export const notifications: Notifications = {
  async ask() {}, // browsers only allow this after a tap
  async show(id, notice) {
    clearTimeout(coming.get(id));
    if (notice.delay) coming.set(id, setTimeout(show, notice.delay * 1000, id, notice));
    else show(id, notice);
  },
  async remove(id) {
    shown.get(id)?.close();
  },
  async removeAll() {
    for (const timer of coming.values()) clearTimeout(timer);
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
