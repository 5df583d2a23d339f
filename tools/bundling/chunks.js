/**
 * How the browser's build is cut into files. Expo puts whatever two screens share into one file that every start loads,
 * so that a start would take longer with each new screen. Here the start loads what it runs, and each screen names the
 * files that it needs.
 */
const path = require('node:path');

const serializer = require('@expo/metro-config/build/serializer/serializeChunks');
const { precomputeChunkFilenames } = require('@expo/metro-config/build/serializer/computeChunkFilenames');

/** Where Expo puts the files; async_import.js has it too. */
const FOLDER = '_expo/static/js/web';

/** Shared code of one folder or package gets a file of its own from this size on, in characters. */
const WORTH_A_FILE = 22_000;

const isLater = (dependency) => Boolean(dependency.data.data.asyncType);

/** Everything that runs with a module, without what it imports only when it needs it. */
function reach(graph, roots, known = new Set()) {
  const found = new Set();
  const visit = (file) => {
    const module = graph.dependencies.get(file);
    if (!module || found.has(module) || known.has(module)) return;
    found.add(module);
    for (const dependency of module.dependencies.values()) if (!isLater(dependency)) visit(dependency.absolutePath);
  };
  roots.forEach(visit);
  return found;
}

/** What small pieces of shared code are kept with: their area, or what every area uses. */
const USED_EVERYWHERE = /^(?!src\/)|^src\/(core|i18n|kit|platform|shell)\b/;

/** The folder or package that shared code is kept with: "src/fleet/shared", "react-native-svg". */
function homeOf(file, projectRoot) {
  const inPackage = file.split('/node_modules/').slice(1).at(-1);
  if (inPackage) return inPackage.split('/', inPackage.startsWith('@') ? 2 : 1).join('/');
  return path.dirname(path.relative(projectRoot, file)).split('/', 3).join('/');
}

const sizeOf = (modules) => [...modules].reduce((sum, { output }) => sum + output[0].data.code.length, 0);

/**
 * Gives the modules of each file by a name. `together` lists modules that are imported on demand, but always one right
 * after the other: they share one file.
 */
function cut(graph, entry, together, projectRoot) {
  const start = reach(graph, [entry]);
  const onDemand = new Set();
  for (const module of graph.dependencies.values()) {
    for (const dependency of module.dependencies.values()) {
      if (isLater(dependency) && dependency.absolutePath) onDemand.add(dependency.absolutePath);
    }
  }
  const next = reach(graph, together, start);
  const known = new Set([...start, ...next]);
  const users = new Map();
  for (const file of onDemand) {
    for (const module of reach(graph, [file], known)) users.set(module, [...(users.get(module) ?? []), file]);
  }

  const files = new Map([[together[0], next]]);
  const put = (name, module) => files.set(name, (files.get(name) ?? new Set()).add(module));
  const shared = new Map();
  for (const [module, by] of users) {
    if (by.length === 1) put(by[0], module);
    else {
      const home = homeOf(module.path, projectRoot);
      shared.set(home, (shared.get(home) ?? new Set()).add(module));
    }
  }
  for (const [home, modules] of shared) {
    const wider = USED_EVERYWHERE.test(home) ? 'shared' : home.split('/', 2).join('/');
    const name = sizeOf(modules) < WORTH_A_FILE ? wider : home;
    for (const module of modules) put(`/${name.replace(/\W+/g, '_')}.js`, module);
  }
  return { start, files };
}

/** A file of the build. Where it imports something on demand, it names every file that has to be there by then. */
class File extends serializer.Chunk {
  /** Set once all files are known: gives those that an imported module needs. */
  filesFor = () => [];

  imported() {
    const found = new Set();
    for (const module of this.deps) {
      for (const dependency of module.dependencies.values()) {
        if (isLater(dependency) && dependency.absolutePath) found.add(dependency.absolutePath);
      }
    }
    return [...found];
  }

  getAsyncChunkTargets() {
    return new Set(this.imported().flatMap((file) => this.filesFor(file)));
  }

  getComputedPathsForAsyncDependencies(_byPath, names) {
    // async_import.js knows the folder, which a start would else read hundreds of times.
    const address = (file) => path.posix.relative(FOLDER, names.get(file));
    // This file itself is there when something in it imports another one.
    const lackedFor = (file) => this.filesFor(file).filter((needed) => needed !== this);
    return Object.fromEntries(this.imported().map((file) => [file, lackedFor(file).map(address)]));
  }
}

async function writeFiles(config, settings, together, [entry, preModules, graph, options]) {
  const { start, files } = cut(graph, entry, together, options.projectRoot);
  const first = new File(entry, start, graph, options, false, false, true);
  first.preModules = new Set(preModules);
  const chunks = [first];
  for (const [name, modules] of files) chunks.push(new File(name, modules, graph, options, true));

  const holder = new Map(chunks.flatMap((chunk) => [...chunk.deps].map((module) => [module, chunk])));
  const known = new Map();
  const filesFor = (file) => {
    if (!known.has(file)) {
      const needed = new Set([...reach(graph, [file])].map((module) => holder.get(module)));
      needed.delete(first);
      known.set(file, [...needed]);
    }
    return known.get(file);
  };
  for (const chunk of chunks) chunk.filesFor = filesFor;

  const named = precomputeChunkFilenames({
    chunks: new Set(chunks),
    chunksByPath: new Map(),
    serializerConfig: config.serializer,
    recomputeChunkNames: true,
  });
  // Each screen lists its files by name: twelve digits of the hash tell them apart as well as 32.
  const names = new Map([...named].map(([chunk, name]) => [chunk, name.replace(/([\da-f]{12})[\da-f]{20}/, '$1')]));
  const written = chunks.map((chunk) => chunk.serializeToAssetsAsync(config.serializer, new Map(), names, settings));
  return (await Promise.all(written)).flat();
}

/**
 * Cuts the browser's build this way. The function that this replaces is internal to Expo: should a new version go
 * another way, the build fails, where it would else give pages that load everything at their start.
 */
exports.cutBrowserBuild = (together) => {
  const byExpo = serializer.graphToSerialAssetsAsync;
  let wasCut = false;
  process.once('exit', (code) => {
    if (wasCut || code !== 0) return;
    console.error('Expo never asked tools/bundling/chunks.js to cut the build: fit that file to this version of Expo.');
    process.exitCode = 1;
  });
  serializer.graphToSerialAssetsAsync = async (config, settings, ...build) => {
    const made = await byExpo(config, settings, ...build);
    const { transformOptions } = build[2];
    if (transformOptions.platform !== 'web' || transformOptions.dev || !settings.splitChunks) return made;
    const scripts = await writeFiles(config, settings, together, build);
    wasCut = true;
    return {
      ...made,
      artifacts: [...scripts, ...made.artifacts.filter(({ type }) => type !== 'js' && type !== 'map')],
    };
  };
};
