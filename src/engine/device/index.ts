import type { Ground } from '../phone/world'
import { createAlbum } from './album'
import { createApps } from './apps'
import { createBrowser } from './browser'
import { createCamera } from './camera'
import { createClipboard } from './clipboard'
import { createClipper } from './clipper'
import { openDisk } from './disk'
import { createDownloads } from './downloads'
import { createFacts } from './facts'
import { createFiles, type PhoneFiles } from './files'
import { createLocation } from './location'
import { createNotices } from './notices'
import { createPermissions } from './permissions'
import { createPlayer } from './player'
import { preferences } from './preferences'
import { createScanner } from './scanner'
import { shaking } from './shaking'
import { createSounds } from './sounds'
import type { Device } from './types'

/** The device as the phone itself sees it. Pages see only `Device`. */
export interface PhoneDevice extends Device {
  files: PhoneFiles
}

export async function createDevice(ground: Ground): Promise<PhoneDevice> {
  const files = await createFiles(await openDisk())
  const permissions = createPermissions(ground)
  const sounds = createSounds(ground, files)
  const apps = createApps(ground, files)
  return {
    facts: createFacts(ground),
    files,
    downloads: createDownloads(ground, files),
    album: createAlbum(files, permissions),
    camera: createCamera(ground, files, permissions),
    clipper: createClipper(files),
    browser: createBrowser(ground, apps),
    clipboard: createClipboard(ground),
    permissions,
    preferences,
    scanner: createScanner(ground, permissions),
    location: createLocation(ground, permissions),
    notices: createNotices(ground, sounds, permissions),
    apps,
    sounds,
    shaking,
    player: createPlayer(ground, files),
  }
}
