import { isRecord, list, number, record, text } from '@/core/server/read';
import { storedRecord } from '@/core/state/stored_record';

/** Numbers in a face's descriptor. Two of the same person point in nearly the same direction. */
export const EMBEDDING_SIZE = 128;
/** The least cosine similarity of somebody who may be the driver. */
export const SIMILARITY_THRESHOLD = 0.6;
/** How often in a row the same driver must come out best. */
export const MIN_CONSECUTIVE_MATCHES = 3;
/** Descriptors taken to enrol a driver. */
export const ENROLL_SAMPLES = 3;

export type Embedding = readonly number[];

interface FaceEnrollment {
  driverId: number;
  name: string;
  /** The mean of the descriptors taken, scaled to length 1. */
  embedding: Embedding;
  enrolledAt: number;
}

export type EnrolledDriver = Omit<FaceEnrollment, 'embedding'>;

export interface FaceMatch {
  /** Only once the same driver has come out best several times in a row. */
  matched: boolean;
  /** The best candidate, confirmed or not. */
  driverId?: number;
  name?: string;
  /** Missing when there was nothing to compare. */
  similarity?: number;
  confidence?: 'low' | 'pending' | 'stable';
}

/** Enrolled faces by driver id. They never leave the phone. */
const database = storedRecord<Readonly<Record<string, FaceEnrollment>>>('face_id_database', {
  read: (stored) =>
    isRecord(stored)
      ? Object.fromEntries(Object.entries(stored).flatMap(([id, face]) => readFace(face).map((read) => [id, read])))
      : undefined,
  missing: {},
  keepsUnreadable: true,
});

const NOBODY = -1;

/** Who is enrolled on this phone, and whose face is in front of it. */
class FaceIdDetectorService {
  private lastIdentifiedId = NOBODY;
  private consecutiveMatches = 0;

  /** Newest first. */
  async listEnrolled(): Promise<EnrolledDriver[]> {
    return Object.values(await database.load())
      .map(({ driverId, name, enrolledAt }) => ({ driverId, name, enrolledAt }))
      .sort((a, b) => b.enrolledAt - a.enrolledAt);
  }

  /** Takes the place of whoever had this id. False when the descriptors are of no use. */
  async enroll(driverId: number, name: string, embeddings: readonly Embedding[]): Promise<boolean> {
    const embedding = embeddings.every(isEmbedding) ? meanDirection(embeddings) : undefined;
    if (!embedding) return false;
    const face = { driverId, name, embedding, enrolledAt: Date.now() };
    await database.change((faces) => ({ ...faces, [driverId]: face }));
    return true;
  }

  async remove(driverId: number) {
    await database.change(({ [driverId]: _, ...others }) => others);
  }

  async clear() {
    this.resetStability();
    await database.change(() => ({}));
  }

  async identify(embedding: Embedding): Promise<FaceMatch> {
    const faces = Object.values(await database.load()).sort((a, b) => a.driverId - b.driverId);
    if (faces.length === 0 || !isEmbedding(embedding)) return { matched: false };

    let best = { driverId: NOBODY, name: '', similarity: 0 };
    for (const { driverId, name, embedding: enrolled } of faces) {
      const similarity = cosineSimilarity(embedding, enrolled);
      if (similarity > best.similarity) best = { driverId, name, similarity };
    }
    if (best.similarity < SIMILARITY_THRESHOLD) {
      this.resetStability();
      return { matched: false, similarity: best.similarity, confidence: 'low' };
    }
    this.consecutiveMatches = best.driverId === this.lastIdentifiedId ? this.consecutiveMatches + 1 : 1;
    this.lastIdentifiedId = best.driverId;
    const matched = this.consecutiveMatches >= MIN_CONSECUTIVE_MATCHES;
    return { matched, ...best, confidence: matched ? 'stable' : 'pending' };
  }

  resetStability() {
    this.lastIdentifiedId = NOBODY;
    this.consecutiveMatches = 0;
  }
}

export function cosineSimilarity(a: Embedding, b: Embedding): number {
  const lengths = Math.hypot(...a) * Math.hypot(...b);
  if (a.length !== b.length || lengths === 0) return 0;
  return a.reduce((sum, value, index) => sum + value * (b[index] ?? 0), 0) / lengths;
}

function meanDirection(embeddings: readonly Embedding[]): Embedding | undefined {
  const sums = Array.from({ length: EMBEDDING_SIZE }, (_, index) =>
    embeddings.reduce((sum, embedding) => sum + (embedding[index] ?? 0), 0),
  );
  const length = Math.hypot(...sums);
  return length === 0 ? undefined : sums.map((value) => value / length);
}

const isEmbedding = (embedding: Embedding) =>
  embedding.length === EMBEDDING_SIZE && embedding.every((value) => Number.isFinite(value));

function readFace(stored: unknown): FaceEnrollment[] {
  const { driverId, name, embedding, enrolledAt } = record(stored);
  const face = {
    driverId: number(driverId, NOBODY),
    name: text(name),
    embedding: list(embedding).map((value) => number(value, NaN)),
    enrolledAt: number(enrolledAt),
  };
  return face.driverId === NOBODY || !isEmbedding(face.embedding) ? [] : [face];
}

export const faceId = new FaceIdDetectorService();
