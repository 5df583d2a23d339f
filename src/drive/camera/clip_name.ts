/** A clip's file in the gallery. A registration can hold signs that would lead to another folder. */
export function clipName(tag: string, number: number, now = new Date()) {
  const time = now.toISOString().slice(0, 19).replace(/:/g, '-');
  return `drive_${tag.replace(/[^A-Za-z0-9._-]/g, '_')}_${time}_${number}.webm`;
}
