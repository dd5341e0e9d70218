import type { Server } from '../server';
import type { World } from '../world/world';

export function attachApi(_server: Server, _world: World) {}
