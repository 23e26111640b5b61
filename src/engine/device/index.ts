import type { PhoneContext } from '../phone/world'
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

export async function createDevice(context: PhoneContext): Promise<PhoneDevice> {
  const files = await createFiles(await openDisk())
  const permissions = createPermissions(context)
  const sounds = createSounds(context, files)
  const apps = createApps(context, files)
  return {
    facts: createFacts(context),
    files,
    downloads: createDownloads(context, files),
    album: createAlbum(files, permissions),
    camera: createCamera(context, files, permissions),
    clipper: createClipper(files),
    browser: createBrowser(context, apps),
    clipboard: createClipboard(context),
    permissions,
    preferences,
    scanner: createScanner(context, permissions),
    location: createLocation(context, permissions),
    notices: createNotices(context, sounds, permissions),
    apps,
    sounds,
    shaking,
    player: createPlayer(context, files),
  }
}
