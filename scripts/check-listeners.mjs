import { readdirSync, readFileSync } from 'node:fs';

const WINDOW = new URL('../renderer/src/', import.meta.url);
const ROAD = 'foundation/input/road.ts';
/** They go with the layer that they belong to. */
const GOING = ['foundation/forms/clicks-beside.ts', 'foundation/forms/typed-choices.ts'];

/** Listening to the whole window, or answering an event by one of its properties. */
const LISTENER = /(?:(?:window|document|documentElement|body|globalThis)\??\.|(?<![.\w]))addEventListener\(/;
/** What the user does by key, mouse and touch. */
const KIND = /'(?:key(?:down|up|press)|beforeinput|input|(?:dbl|aux)?click|(?:mouse|pointer|touch)\w+)'/;
const HANDLER =
  /\b(?:window|document|documentElement|body)\.on(?:key|beforeinput|input|click|dblclick|mouse|pointer|touch)\w*\s*=/;

const faults = readdirSync(WINDOW, { recursive: true })
  .map((name) => name.replaceAll('\\', '/'))
  .filter((name) => /(?<!\.test)\.tsx?$/.test(name) && ![ROAD, ...GOING].includes(name))
  .filter((name) => {
    const source = readFileSync(new URL(name, WINDOW), 'utf8');
    return (LISTENER.test(source) && KIND.test(source)) || HANDLER.test(source);
  });
for (const name of faults) {
  console.error(`renderer/src/${name} listens to the whole window. Only ${ROAD} may, so that the order shows there.`);
}
process.exitCode = faults.length > 0 ? 1 : 0;
