import { attachApi } from './api/api';
import { serveVendors } from './api/vendor_pages';
import { attachControls } from './controls';
import { attachConnection } from './im/conn_service';
import { attachMessages } from './im/im_service';
import { servePhones } from './phone_services';
import { servePictures } from './pictures';
import { type FrontDoor, Server } from './server';
import { attachStreaming } from './stream/stream_service';
import { serveWebPages } from './web_pages';
import { World } from './world/world';

/** Starts all stand-in services around one sample world. Port 0 takes a free one. */
export async function startServices(door: FrontDoor) {
  const server = new Server();
  const world = new World();
  attachApi(server, world);
  attachMessages(server, world);
  attachConnection(server, world);
  attachStreaming(server, world);
  attachControls(server, world);
  servePictures(server, world);
  serveVendors(server, world);
  servePhones(server);
  serveWebPages(server);
  const port = await server.listen(door);
  return { server, world, port, address: `http://localhost:${port}/` };
}
