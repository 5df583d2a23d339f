/*
 * Looks for options of one choice that a translation makes indistinguishable. The sources are
 * parsed into syntax trees, labels that are known keys are gathered by list or record, and each
 * group is compared in the tables by text. Faults are collected to the end, so one run names them
 * all.
 */
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import ts from 'typescript';

import { DICT_LOADERS } from './loaders';
import keys from './tables/keys.json';

const SOURCE = path.join(__dirname, '..');
/**
 * A key's position is also the index of its text in a language's table.
 */
const known = new Map(keys.map((key, position) => [key, position]));

/**
 * A list of one or none lets `flatMap` drop labels that are computed or aren't keys.
 */
const textOf = (node: ts.Expression) => (ts.isStringLiteralLike(node) && known.has(node.text) ? [node.text] : []);

/** `{ value: 2, label: 'Deposit' }` */
const labelOf = (node: ts.Expression) =>
  ts.isObjectLiteralExpression(node)
    ? node.properties.flatMap((one) =>
        ts.isPropertyAssignment(one) && one.name.getText() === 'label' ? textOf(one.initializer) : [],
      )
    : [];

/** The labels that stand side by side in a list of options, or in a record of them. */
function choicesIn(file: string) {
  const choices: string[][] = [];
  const visit = (node: ts.Node) => {
    if (ts.isArrayLiteralExpression(node)) choices.push(node.elements.flatMap(labelOf));
    if (ts.isObjectLiteralExpression(node)) {
      const values = node.properties.flatMap((one) => (ts.isPropertyAssignment(one) ? [one.initializer] : []));
      choices.push(values.flatMap(labelOf));
    }
    // Goes on below a list already gathered, so nested lists form groups of their own.
    ts.forEachChild(node, visit);
  };
  // The last argument sets parent links, which `getText()` in `labelOf` needs to reach the source
  // text.
  visit(ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest, true));
  return choices.filter(({ length }) => length > 1);
}

test('no two options of one choice read the same in any language', async () => {
  const files = readdirSync(SOURCE, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|tables/.test(file))
    .map((file) => path.join(SOURCE, file));
  const choices = files.flatMap(choicesIn);
  // Without this known pair, a scan that finds nothing would pass.
  expect(choices).toContainEqual(expect.arrayContaining(['Deposit', 'Advance']));
  const faults: string[] = [];
  for (const code of Object.keys(DICT_LOADERS).filter((one) => !/^(dua|ewo)$/.test(one))) {
    const texts = (await DICT_LOADERS[code]!()).default as string[];
    for (const choice of choices) {
      const seen = new Map<string, string>();
      for (const key of choice) {
        const text = texts[known.get(key)!]!.toLowerCase();
        const other = seen.get(text);
        // Keys that differ only in case may share a text; "Deposit" and "Advance" may not. `seen`
        // starts afresh for each choice, so equal texts in separate choices are fine.
        if (other && other.toLowerCase() !== key.toLowerCase()) faults.push(`${code}: ${other} = ${key}: ${text}`);
        seen.set(text, key);
      }
    }
  }
  expect(faults).toEqual([]);
});
