/*
 * Imitates the native side of an SQLite store and of the secure store, on two maps that belong to
 * the caller's `Disk`. SQL is not parsed: the first words of a statement decide what happens, and
 * key and value come from its parameters. All connections made here share one `writer`, which is
 * the lock.
 */
import type { Clock } from './clock';

/** What outlasts a restart of the application. */
export interface Disk {
  texts: Map<string, string>;
  secrets: Map<string, string>;
}

export const emptyDisk = (): Disk => ({ texts: new Map(), secrets: new Map() });

/** The modules behind the two stores. As in SQLite, a connection can't write while another one does. */
export function storeModules({ texts, secrets }: Disk, clock: Clock) {
  let writer: NativeDatabase | undefined;

  class NativeDatabase {
    inTransaction = false;
    async initAsync() {}
    async closeAsync() {}
    async execAsync(sql: string) {
      if (!/^(BEGIN|COMMIT|ROLLBACK)/.test(sql)) return;
      this.inTransaction = sql.startsWith('BEGIN');
      // BEGIN alone takes no lock; the first write does, and the end of the transaction gives it
      // back.
      if (!this.inTransaction && writer === this) writer = undefined;
    }
    async prepareAsync(statement: NativeStatement, sql: string) {
      statement.sql = sql;
    }
  }

  async function write(database: NativeDatabase, change: () => void) {
    // A second connection fails at once instead of waiting for its turn.
    if (writer && writer !== database) throw new Error('database is locked');
    writer = database;
    // Holds the lock for a turn of the phone's clock. Without this pause a write outside a
    // transaction would be over at once, and two connections could never meet.
    await new Promise<void>((done) => clock.later(done));
    if (!database.inTransaction) writer = undefined;
    change();
  }

  class NativeStatement {
    sql = '';
    /**
     * The parameters come as an object with the keys 0 and 1, not as a list.
     */
    async runAsync(database: NativeDatabase, { 0: key, 1: value }: { 0: string; 1: string }) {
      if (this.sql.startsWith('INSERT')) await write(database, () => texts.set(key, value));
      if (this.sql.startsWith('DELETE')) await write(database, () => texts.delete(key));
      // Running a statement gives its first row only and `getAllAsync` the rest: of the keys a, b
      // and c, "a" comes from here and "b" and "c" from there.
      if (this.listsKeys()) return { changes: 0, firstRowValues: [...texts.keys()].slice(0, 1) };
      return { changes: 1, firstRowValues: this.sql.startsWith('SELECT') && texts.has(key) ? [texts.get(key)] : [] };
    }
    listsKeys = () => this.sql.startsWith('SELECT key');
    getColumnNamesAsync = async () => [this.listsKeys() ? 'key' : 'value'];
    /** The rows after the first. */
    getAllAsync = async () => (this.listsKeys() ? [...texts.keys()].slice(1).map((key) => [key]) : []);
    stepAsync = async () => null;
    async finalizeAsync() {}
  }

  return {
    ExpoSQLite: { NativeDatabase, NativeStatement, defaultDatabaseDirectory: '/data' },
    ExpoSecureStore: {
      getValueWithKeyAsync: async (key: string) => secrets.get(key) ?? null,
      // The value comes before the key here.
      setValueWithKeyAsync: async (value: string, key: string) => void secrets.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void secrets.delete(key),
    },
  };
}
