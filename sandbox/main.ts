/*
 * Starts the sandbox server, fills its world and brings back the remembered logins. With a
 * bundler, it waits for that to answer before it prints the address.
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { startServices } from './services';
import { fillStage } from './stage';

const port = Number(process.env.PORT ?? 8080);
/**
 * With PAGES set there is no bundler; otherwise port 8080 gives 8081.
 */
const bundler = process.env.PAGES ? undefined : Number(process.env.BUNDLER ?? port + 1);
const { address, world } = await startServices({ port, host: process.env.HOST, bundler, pages: process.env.PAGES });
world.log = console.log;
world.life.begin();
fillStage(world);

// Logins last over restarts, which follow each change of the server's files.
const memory = `node_modules/.cache/node/world-${port}.json`;
if (existsSync(memory)) world.recall(JSON.parse(readFileSync(memory, 'utf8')));
process.on('exit', () => writeFileSync(memory, JSON.stringify(world.remember())));
// A signal's default end skips the exit event, and the memory would not be written.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());

// Printed below the bundler's messages, which name another address.
while (bundler && !(await fetch(`http://localhost:${bundler}/status`).catch(() => undefined))) await wait(200);
if (bundler) await wait(1000);
console.log(`\nThe app: ${address}\nIts people and servers: ${address}sandbox/\n`);
