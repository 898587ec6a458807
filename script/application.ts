// The application's two scripts. The second one goes on from the first, so everything in the first is what both share:
// the bundler puts that into a file of its own, which is the first script. The page runs scripts of the plain kind at
// once and paints once; modules would have it paint an empty page before. So the two are joined by an object here.
import { type BuildOptions, build as bundle } from 'esbuild';

export const FIRST = 'app.js';
export const REST = 'rest.js';

/** What the first script offers and the second takes, in one build alone. */
const SHARED = 'globalThis["tolvek-__BUILD__"]';

interface Script {
  text: string;
  map: string;
}

function splitEnd(script: string): { body: string; names: string[] } {
  const end = /export\{([^{}]*)\};\s*(?:\/\/#.*\s*)?$/.exec(script);
  if (!end) throw new Error('The first script shares nothing with the second.');
  return { body: script.slice(0, end.index), names: (end[1] as string).split(',') };
}

/** The first script as a plain one. What it offers is read when it is used, for some of it changes. */
function firstScript({ text, map }: Script): Script {
  const { body, names } = splitEnd(text);
  const offered = names.map((name) => {
    const [own = '', other = own] = name.split(' as ');
    return `get ${other}(){return ${own}}`;
  });
  const { mappings, ...more } = JSON.parse(map) as { mappings: string };
  return {
    text: `(()=>{\n${body}${SHARED}={${offered.join()}}})();\n//# sourceMappingURL=${FIRST}.map\n`,
    map: JSON.stringify({ ...more, mappings: `;${mappings}` }),
  };
}

/** The second script as a plain one: each name it takes is read from what the first one offers. */
async function secondScript({ text, map }: Script, options: BuildOptions): Promise<Script> {
  const taken = /^import\{([^{}]*)\}from"\.\/shared\.js";/.exec(text);
  if (!taken) throw new Error('The second script takes nothing from the first.');
  const define = (taken[1] as string).split(',').map((name) => {
    const [offered = '', own = offered] = name.split(' as ');
    return [own, `FIRST.${offered}`];
  });
  // In place of the import on the same line, so that its map still holds.
  const start = `const FIRST=${SHARED};`.padEnd(taken[0].length);
  const inline = `//# sourceMappingURL=data:application/json;base64,${Buffer.from(map).toString('base64')}`;
  const { outputFiles } = await bundle({
    ...options,
    write: false,
    format: 'iife',
    define: Object.fromEntries(define),
    stdin: {
      contents: start + text.slice(taken[0].length).replace(/\/\/# sourceMappingURL=.*\s*$/, inline),
      sourcefile: REST,
    },
  });
  const [mapped = '', script = ''] = outputFiles.map((file) => file.text);
  return { text: script.replace('stdin.js.map', `${REST}.map`), map: mapped };
}

/** Both, with their maps. */
export async function application(
  first: string,
  rest: string,
  options: BuildOptions,
): Promise<Map<string, string>> {
  const { outputFiles } = await bundle({
    ...options,
    write: false,
    entryPoints: { first, rest },
    format: 'esm',
    splitting: true,
    chunkNames: 'shared',
  });
  const made = (name: string): Script => {
    const read = (end: string) => outputFiles.find((file) => file.path.endsWith(`${name}${end}`))?.text ?? '';
    return { text: read('.js'), map: read('.js.map') };
  };
  const one = firstScript(made('shared'));
  const two = await secondScript(made('rest'), options);
  return new Map([
    [FIRST, one.text],
    [`${FIRST}.map`, one.map],
    [REST, two.text],
    [`${REST}.map`, two.map],
  ]);
}
