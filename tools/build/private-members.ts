import { createHash } from 'node:crypto';
import { type Plugin, parseSync } from 'vite';

interface Node {
  type: string;
  start: number;
  end: number;
  name?: string;
  body?: unknown;
  key?: Node;
  superClass?: Node | null;
}

const isNode = (value: unknown): value is Node => typeof (value as Node | null)?.type === 'string';

/** The code with every `#member` turned into a property. A subclass must not meet its base's, so it uses names of its own. */
function withProperties(code: string, id: string): string {
  // The same wherever the project lies, so that a build's files keep their names.
  const file = createHash('sha256')
    .update(id.slice(id.lastIndexOf('/src/')))
    .digest('hex')
    .slice(0, 4);
  const edits: { node: Node; name: string }[] = [];
  let members = 0;

  const visit = (value: unknown, scope: ReadonlyMap<string, string>, prefix = ''): void => {
    if (Array.isArray(value)) for (const item of value) visit(item, scope);
    if (!isNode(value)) return;
    let within = scope;
    if (value.type === 'ClassBody') {
      const own = new Set(
        (value.body as Node[]).flatMap(({ key }) => (key?.type === 'PrivateIdentifier' && key.name) || []),
      );
      let count = 0;
      within = new Map([
        ...scope,
        ...[...own].map((name) => [name, `$${prefix ? prefix + members++ : count++}`] as const),
      ]);
    }
    if (value.type === 'PrivateIdentifier') {
      const name = scope.get(value.name ?? '');
      if (!name) throw new Error(`${id}: no class around declares #${value.name}`);
      edits.push({ node: value, name });
    }
    for (const child of Object.values(value)) visit(child, within, value.superClass ? file : '');
  };

  visit(parseSync(id, code).program, new Map());
  let [result, done] = ['', 0];
  for (const { node, name } of edits.sort((a, b) => a.node.start - b.node.start)) {
    result += code.slice(done, node.start) + name;
    done = node.end;
  }
  return result + code.slice(done);
}

/**
 * Browsers of 2021 get private members as a `WeakMap` each, which costs every frame of a scene and some of each page's
 * weight. Types already keep them private, so the build makes them plain properties.
 */
export function privateMembers(): Plugin {
  return {
    name: 'plix-private-members',
    apply: 'build',
    enforce: 'pre',
    transform: {
      filter: { id: /\/src\/.*\.tsx?$/, code: /#\w/ },
      handler: (code, id) => ({ code: withProperties(code, id), map: null }),
    },
  };
}
