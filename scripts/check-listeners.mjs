import { readdirSync, readFileSync } from 'node:fs';

const WINDOW = new URL('../renderer/src/', import.meta.url);
const ROAD = 'foundation/input/road.ts';
/** Hands on what is pressed in the page of a frame. */
const FRAME = 'printing/preview/document-page.tsx';

const LISTENS = /addEventListener\(|\b(?:window|document|documentElement|body)\.on\w+ = /;
/** What the user does by key, mouse and touch. */
const KIND =
  /\b(?:on)?(?:key(?:down|up|press)|beforeinput|input|(?:dbl|aux)?click|(?:mouse|pointer|touch)[a-z]+)\b(?:'| = )/;

const faults = readdirSync(WINDOW, { recursive: true })
  .map((name) => name.replaceAll('\\', '/'))
  .filter((name) => /(?<!\.test)\.tsx?$/.test(name) && ![ROAD, FRAME].includes(name))
  .filter((name) => {
    const source = readFileSync(new URL(name, WINDOW), 'utf8');
    return LISTENS.test(source) && KIND.test(source);
  });
for (const name of faults) {
  console.error(`renderer/src/${name} listens past its controls. Only ${ROAD} may, where the order shows; use a prop.`);
}
process.exitCode = faults.length > 0 ? 1 : 0;
