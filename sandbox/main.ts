import { startServices } from './services';

const port = Number(process.env.PORT ?? 8080);
const { address } = await startServices({
  port,
  host: process.env.HOST,
  bundler: process.env.PAGES ? undefined : Number(process.env.BUNDLER ?? port + 1),
  pages: process.env.PAGES,
});
console.log(address);
