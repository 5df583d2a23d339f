/** What an entry of a manual is: a chapter, a section in it, or a subsection in that. */
export type GuideLevel = 'chapter' | 'title' | 'subtitle';
