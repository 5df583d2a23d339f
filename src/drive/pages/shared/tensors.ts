/** What the libraries' own copies of TensorFlow.js have in common; their types leave it out. */
export interface Tensors {
  setWasmPaths(folder: string): void;
  setBackend(name: string): Promise<boolean>;
  ready(): Promise<void>;
}

export const WASM_FOLDER = 'tensors/';

/**
 * It needs no graphics chip, which a web view drawn in software may lack, and answers at once, where a chip first compiles
 * for seconds. Where it can't run, the next best is taken.
 */
export async function preferWebAssembly(tensors: Tensors) {
  tensors.setWasmPaths(WASM_FOLDER);
  await tensors.setBackend('wasm');
  await tensors.ready();
}
