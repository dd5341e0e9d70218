import type { Server } from '../server';
import type { World } from '../world/world';

export function attachStreaming(_server: Server, _world: World) {}
