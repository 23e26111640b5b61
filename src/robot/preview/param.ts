import type { Material } from '@/sharing'

/**
 * A post of the library or of the queue. In the queue `id` is the id of the queue entry, and `fid` is that of the post.
 */
export type PreviewedPost = Material & { fid?: number }
