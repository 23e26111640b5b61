import type { Material } from '@/sharing'

/** A post of the library; one of the queue has a number of its own and says in `fid` which post it is. */
export type PreviewedPost = Material & { fid?: number }
