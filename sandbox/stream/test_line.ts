import { vi } from 'vitest';
import type { ToService } from '#/platform/stream/protocol';
import { OK } from '#/platform/stream/types';

/** The app's line to a streaming service that says only what a test has it say. */
class Line {
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: () => void;
  readyState = 1;
  readonly heard: ToService['type'][] = [];

  constructor() {
    setTimeout(() => this.onopen?.());
  }

  send(message: string) {
    this.heard.push(JSON.parse(message).type);
  }
  close() {}

  tell(message: object) {
    this.onmessage?.({ data: JSON.stringify(message) });
  }
  letIn() {
    this.tell({ type: 'login', code: OK, session: 's', users: [], streams: [] });
  }
}

/** Gives the lines in the order in which the app opens them. */
export function silentService(): Line[] {
  const lines: Line[] = [];
  vi.stubGlobal(
    'WebSocket',
    class extends Line {
      constructor() {
        super();
        lines.push(this);
      }
    },
  );
  return lines;
}
