import type { Scenes } from '../im/scenes';

/** The scene to which rooms listen. */
const SCENE = '1000001';
const LASTS = 60_000;

/** An opened lucky box makes the next ones luckier for a minute, which all rooms show. */
export class BurstLamps {
  #until = 0;

  constructor(private readonly scenes: Scenes) {}

  light() {
    if (this.isLit) return;
    this.#until = Date.now() + LASTS;
    this.scenes.broadcast(SCENE, { body: { extra: JSON.stringify(this.shown) } });
  }

  get isLit() {
    return Date.now() < this.#until;
  }

  get shown() {
    const seconds = Math.ceil((this.#until - Date.now()) / 1000);
    return this.isLit ? [{ ...lamp, count_down: seconds }] : [];
  }
}

const lamp = {
  id: 1,
  title: '幸运盒',
  pic_url: '/sandbox/icon/wrapped-gift.png',
  jump_type: 0,
  jump_url: '/sandbox/web/lucky-box',
  height: 480,
  multiple: 2,
};
