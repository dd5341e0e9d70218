import { mkdirSync, writeFileSync } from 'node:fs';
import type { Page } from 'playwright-core';

const FOLDER = 'node_modules/.cache/monkey';

/** The acts of all players, written to a file as they happen, and the finds. */
export class Diary {
  readonly #lines: string[] = [];
  readonly #finds = new Map<string, number>();
  /** Pages and requests that were reached, which shows what was not tested. */
  readonly #reached = new Set<string>();
  /** Ignores errors of pages that are being closed. */
  isClosed = false;

  constructor(readonly name: string) {
    mkdirSync(FOLDER, { recursive: true });
  }

  write(line: string) {
    this.#lines.push(line);
    writeFileSync(`${FOLDER}/${this.name}.txt`, this.#lines.join('\n'));
  }

  reach(place?: string) {
    if (place && !/\.\w+$/.test(place)) this.#reached.add(place);
  }

  /** Reports a find once, with a screenshot, the acts before it and the latest lines of the app's log. */
  find(who: { title: string; page: Page; log: readonly string[] }, kind: string, what: string) {
    if (this.isClosed) return;
    const key = `${kind}: ${what.split('\n')[0]?.replace(/\d+/g, '#').slice(0, 160)}`;
    const times = (this.#finds.get(key) ?? 0) + 1;
    this.#finds.set(key, times);
    if (times > 1) return;
    const picture = `${FOLDER}/${this.name}-${this.#finds.size}.png`;
    console.log(`\n${picture}: ${who.title}, ${kind}: ${what.slice(0, 1500)}`);
    for (const line of this.#lines.slice(-15)) console.log(`    ${line.slice(0, 140)}`);
    writeFileSync(picture.replace('png', 'log'), who.log.join('\n'));
    who.page.screenshot({ path: picture, timeout: 5000 }).catch(() => {});
  }

  /** Returns the number of finds. */
  close() {
    this.isClosed = true;
    writeFileSync(`${FOLDER}/${this.name}-reached.txt`, [...this.#reached].sort().join('\n'));
    console.log(
      `${this.name}: ${this.#lines.length} acts, ${this.#reached.size} pages and requests, ${this.#finds.size} finds`,
    );
    for (const [key, times] of this.#finds) console.log(`  ${times} × ${key}`);
    return this.#finds.size;
  }
}
