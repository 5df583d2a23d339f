/*
 * Keeps the phone's files, gallery, shares and players in memory, and builds the native modules
 * that work on them. Writing and downloading fill `files`; saving to the gallery and sharing read
 * from there, so a file must exist before it can be passed on. Tests look at the same `media`
 * object that the modules change.
 */
import type { Modules } from './modules';

/** What the application has done with the phone's files and players. */
export interface Media {
  /** The cache folder, by uri. */
  files: Map<string, Uint8Array>;
  gallery: Map<string, Uint8Array>;
  shared: { name: string; mimeType: string; bytes: Uint8Array }[];
  /** Those that have not been released. */
  players: Set<{ source: { uri: string }; emit(name: string, event: object): void }>;
}

type Fetch = (address: string) => Promise<{ status: number; bytes: Uint8Array }>;

/** Expo's modules for files, the gallery, the share sheet and clips. They refuse what their Android sources refuse. */
export function createMedia(fetch: Fetch): { media: Media; modules: Modules } {
  const media: Media = { files: new Map(), gallery: new Map(), shared: [], players: new Set() };

  function local(uri: string) {
    const bytes = media.files.get(uri);
    if (!bytes) throw new Error(`${uri} is no file of the application.`);
    return { bytes, name: decodeURIComponent(uri.replace(/.*\//, '')) };
  }

  // Functions, since the libraries extend them in the old way.
  function Path(this: { uri: string }, uri: string) {
    this.uri = uri;
  }
  Path.prototype = {
    uri: '',
    validatePath() {},
    create() {},
    get exists() {
      return media.files.has(this.uri);
    },
    get size() {
      return local(this.uri).bytes.length;
    },
    delete() {
      media.files.delete(this.uri);
    },
    // A text is taken for base64, so plain text has to be encoded by the caller. Writing to an
    // existing uri replaces its content.
    write(content: string | Uint8Array) {
      media.files.set(this.uri, typeof content === 'string' ? Buffer.from(content, 'base64') : content);
    },
    open() {
      const { bytes } = local(this.uri);
      const handle = {
        offset: 0,
        // Reading doesn't move `offset`; the caller sets it for each piece. Near the end the piece
        // is shorter: of 10 bytes, 4 from offset 8 are 2, and from 10 on there are none.
        readBytes: (length: number): Uint8Array => bytes.slice(handle.offset, handle.offset + length),
        close() {},
      };
      return handle;
    },
  };

  class DownloadTask {
    addListener = () => ({ remove() {} });
    async start(address: string, { uri }: { uri: string }) {
      const { status, bytes } = await fetch(address);
      // Thrown before anything is stored, so an error page never becomes a file.
      if (status > 299) throw new Error(`Unable to download a file: HTTP ${status}`);
      media.files.set(uri, bytes);
      return uri;
    }
  }

  function Asset() {}
  // The gallery goes by the decoded name, so a second file of the same name replaces the first.
  Asset.create = async (uri: string) => {
    const { name, bytes } = local(uri);
    media.gallery.set(name, bytes);
    return { getUri: async () => `file:///storage/emulated/0/DCIM/${encodeURIComponent(name)}` };
  };

  class VideoPlayer {
    private readonly listeners = new Set<[string, (event: object) => void]>();
    constructor(readonly source: { uri: string }) {
      media.players.add(this);
    }
    play() {}
    /**
     * An arrow function keeps its player even when it is called apart from it.
     */
    release = () => media.players.delete(this);
    emit = (name: string, event: object) => this.listeners.forEach(([kind, tell]) => kind === name && tell(event));
    addListener(...listener: [string, (event: object) => void]) {
      // Each call makes a new pair, so the same function added twice is told twice, and `remove`
      // takes away just its own entry.
      this.listeners.add(listener);
      return { remove: () => this.listeners.delete(listener) };
    }
  }

  const modules = {
    ExpoMediaLibraryNext: { Asset, Album: function () {}, Query: function () {} },
    ExpoSharing: {
      isAvailableAsync: async () => true,
      // For an uri without a file `local` throws, which rejects the promise, and nothing is noted
      // as shared.
      shareAsync: async (uri: string, { mimeType }: { mimeType: string }) =>
        media.shared.push({ ...local(uri), mimeType }),
    },
    ExpoVideo: { VideoPlayer },
    FileSystem: {
      cacheDirectory: 'file:///cache/',
      FileSystemFile: Path,
      FileSystemDirectory: Path,
      FileSystemDownloadTask: DownloadTask,
      FileSystemUploadTask: function () {},
    },
  };
  return { media, modules };
}
