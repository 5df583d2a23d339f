/*
 * Keeps the state of one update in a store and moves it from check to offer, download and
 * installation. A check compares the manifest's entry for this application with the installed
 * version and puts any offer into the state; install works on that offer and does nothing without
 * one. The status is also the lock: while it names work in progress, further calls return at once.
 * Failures end up in the state as text and aren't thrown to the caller.
 */
import { isRecord } from '@/core/server/read';
import { failureText, Refused } from '@/core/server/replies';
import { createStore } from '@/core/state/store';
import { msSince } from '@/core/time/since';
import { inForeground } from '@/platform/app_state/foreground';
import { files } from '@/platform/files';
import type { DownloadProgress } from '@/platform/files/types';
import { installer } from '@/platform/installer';
import type { InstalledApplication } from '@/platform/installer/types';

import { countAttempt, forgetAttempts, triedInVain } from './attempts';
import {
  fetchManifest,
  isSafeSource,
  readOffer,
  versionCodeOf,
  type OfferedUpdate,
  type PromptLang,
} from './update_manifest';

export interface UpdateState {
  status: 'idle' | 'checking' | 'up_to_date' | 'available' | 'downloading' | 'installing' | 'error';
  update?: OfferedUpdate;
  /** Bytes, and 0 to 100. */
  progress: { percent: number; downloaded: number; total: number };
  /**
   * Goes with "error", but also with "up_to_date" when an offered version was tried in vain.
   */
  error?: string;
  isDismissed: boolean;
}

/**
 * Six hours in milliseconds.
 */
const BETWEEN_CHECKS = 6 * 60 * 60 * 1000;
const NOT_FOR_US = "Le fichier téléchargé n'est pas une mise à jour de cette application.";

/** One for all: whoever asks, the site is not asked again so soon. */
let lastCheck = 0;

/** Finds a newer version of the application and installs it. */
export class Updater {
  readonly state = createStore<UpdateState>({
    status: 'idle',
    progress: { percent: 0, downloaded: 0, total: 0 },
    isDismissed: false,
  });
  /** Who declined and thinks again pays for no second download. */
  private ready?: { update: OfferedUpdate; file: string };

  /**
   * Without force, a check within six hours of the last one, by whichever updater, returns without
   * a change of state.
   */
  async check(force = false, lang: PromptLang = 'fr') {
    const installed = installer.current();
    if (!installed || this.isBusy()) return;
    if (!force && msSince(lastCheck) < BETWEEN_CHECKS) return;
    // Set before the site is asked, so a check that fails also starts the six hours.
    lastCheck = Date.now();
    this.change({ status: 'checking', error: undefined });
    try {
      // The undefined comes first: a result without an offer clears the old one, and a result with
      // one overrides it.
      this.change({ update: undefined, ...(await findUpdate(installed, lang)) });
    } catch (failure) {
      this.change({ status: 'error', update: undefined, error: failureText(failure, 'Erreur') });
    }
  }

  async install() {
    const { update } = this.state.get();
    const installed = installer.current();
    if (!installed || !update || this.isBusy()) return;
    // Nothing is awaited before this, so a second press already finds the updater busy.
    this.change({
      status: 'downloading',
      progress: { percent: 0, downloaded: 0, total: update.size },
      error: undefined,
    });
    try {
      if (!(await installer.canInstall())) {
        await installer.openInstallSettings();
        this.change({ status: 'available' });
        return;
      }
      // Stored before the installer runs, because an update that succeeds replaces the running
      // application and code after it can't be counted on.
      await countAttempt(update.versionCode, installed.versionCode);
      const file = await this.packageOf(update);
      // A kept file reports no progress, so the full bar is set here.
      this.change({ progress: { percent: 100, downloaded: update.size, total: update.size } });
      // Android shows its request over an application in use, so whoever has left is awaited. The
      // status stays "downloading" until then.
      await inForeground();
      // Must come right before the installer: the catch below tells a failed installation from a
      // failed download by this status.
      this.change({ status: 'installing' });
      await installer.install(file);
      // Reached when the installer returns and this application still runs; the offer stands,
      // ready to be taken again.
      this.change({ status: 'available' });
    } catch (failure) {
      // What a library or the phone says of itself is English.
      const otherwise =
        this.state.get().status === 'installing' ? "Échec de l'installation" : 'Échec du téléchargement';
      // Only the messages of Refused are written for the user; any other failure gets the general
      // sentence.
      this.change({ status: 'error', error: failure instanceof Refused ? failure.message : otherwise });
    }
  }

  dismiss() {
    this.change({ status: 'up_to_date', update: undefined, isDismissed: true });
  }

  /** Gives a file that is sure to be a package of this application: what reaches the installer may run. */
  private async packageOf(update: OfferedUpdate) {
    const { url, packageName, versionName, size } = update;
    // Only who updates needs the reader.
    const { packageNameOf } = await import('./package_file');
    const isOurs = async (file: string) => (await packageNameOf(file)) === packageName;
    // The offer is compared by identity, and the kept file is read again before it is reused. If
    // either differs, the download starts anew.
    if (this.ready?.update === update && (await isOurs(this.ready.file))) return this.ready.file;
    if (!isSafeSource(url)) throw new Refused("L'adresse de la mise à jour n'est pas sûre.");
    // The version name comes from the manifest. "../../2.0" turns into ".._.._2.0", which can't
    // name another folder.
    const name = `torvane-${packageName}-${versionName}.apk`.replace(/[^\w.-]/g, '_');
    const file = await files.download(url, name, (progress) => this.change({ progress: share(progress, size) }));
    if (!(await isOurs(file))) {
      // Removed before the refusal, and never remembered as ready, so a retry downloads again.
      await files.remove(file);
      throw new Refused(NOT_FOR_US);
    }
    this.ready = { update, file };
    return file;
  }

  /**
   * Every way out of check and install has to leave these three statuses, or the updater would
   * refuse all further work.
   */
  private isBusy() {
    return ['checking', 'downloading', 'installing'].includes(this.state.get().status);
  }

  /**
   * A key given as undefined clears its field, while a key left out keeps the old value.
   */
  private change(next: Partial<UpdateState>) {
    this.state.set({ ...this.state.get(), ...next });
  }
}

async function findUpdate(installed: InstalledApplication, lang: PromptLang): Promise<Partial<UpdateState>> {
  const { apps } = await fetchManifest();
  const entry = apps[installed.packageName];
  if (!isRecord(entry)) return { status: 'up_to_date' };
  if (versionCodeOf(entry) <= installed.versionCode) {
    // The installed version has caught up with the manifest, so earlier attempts no longer matter.
    await forgetAttempts();
    return { status: 'up_to_date' };
  }
  const update = readOffer(installed.packageName, entry, lang);
  if (await triedInVain(update.versionCode, installed.versionCode)) {
    // No offer is returned, so there is nothing to install; the reason travels in the error beside
    // a quiet status.
    return { status: 'up_to_date', error: diagnosis(update, installed) };
  }
  return { status: 'available', update };
}

/** For whoever publishes: the user can do nothing about it. */
const diagnosis = (offered: OfferedUpdate, installed: InstalledApplication) =>
  `Le manifeste annonce la version ${offered.versionName} (code ${offered.versionCode}), ` +
  `mais l'application installee reste en ${installed.versionName} (code ${installed.versionCode}). ` +
  'Le fichier publie ne porte pas le numero annonce — a corriger cote serveur.';

/**
 * With 131072 bytes of an announced 5242880 this gives 2, rounded down from 2.5. The cap at 100
 * covers an announced size that is too small, and with no size at all the share stays 0.
 */
function share({ downloaded, total }: DownloadProgress, announced: number) {
  const whole = total || announced;
  return { percent: whole ? Math.min(100, Math.floor((downloaded / whole) * 100)) : 0, downloaded, total: whole };
}
