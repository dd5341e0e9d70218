const waiting = new Set<() => void>();
let cancel: (() => void) | undefined;

/** Runs `work` once before the next frame, however often it is asked for; in a hidden page, in the next task. */
export function beforeNextFrame(work: () => void) {
  waiting.add(work);
  if (cancel) return;
  const hidden = typeof document !== 'undefined' && document.hidden;
  if (hidden || typeof requestAnimationFrame === 'undefined') {
    const timer = setTimeout(run, 0);
    cancel = () => clearTimeout(timer);
  } else {
    const frame = requestAnimationFrame(run);
    cancel = () => cancelAnimationFrame(frame);
  }
}

function run() {
  cancel = undefined;
  const works = [...waiting];
  waiting.clear();
  for (const work of works) work();
}

const drawn = new Set<() => void>();

/** Runs `work` once the next frame is in sight, which takes a slow phone a while. */
export function afterNextFrame(work: () => void) {
  drawn.add(work);
  beforeNextFrame(draw);
}

function draw() {
  const works = [...drawn];
  drawn.clear();
  setTimeout(() => {
    for (const work of works) work();
  });
}

// A page that gets hidden draws no more frames: what waits for one runs now.
if (typeof document !== 'undefined')
  document.addEventListener('visibilitychange', () => {
    if (!document.hidden || !cancel) return;
    cancel();
    run();
  });
