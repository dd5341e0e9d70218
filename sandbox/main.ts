import { attachApi } from './api/api';
import { attachConnection } from './im/conn_service';
import { attachMessages } from './im/im_service';
import { Server } from './server';
import { attachStreaming } from './stream/stream_service';
import { World } from './world/world';

const port = Number(process.env.PORT ?? 8080);
const server = new Server();
const world = new World();

attachApi(server, world);
attachMessages(server, world);
attachConnection(server, world);
attachStreaming(server, world);

await server.listen({
  port,
  host: process.env.HOST,
  bundler: process.env.PAGES ? undefined : Number(process.env.BUNDLER ?? port + 1),
  pages: process.env.PAGES,
});
console.log(`http://localhost:${port}/`);
