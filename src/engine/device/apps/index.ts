import manifest from '../../../../config/manifest.json'
import type { PhoneContext } from '../../phone/world'
import { isRealPhone } from '../real-phone'
import type { AppName, Apps, Files } from '../types'
import { inOtherApp } from './in-other-app'
import { appFor, appOfPackage, nameOfPackage } from './known'
import { goodsPageIn } from './links'
import OpenedApp from './OpenedApp.vue'
import PhoneCall from './PhoneCall.vue'

const packageFile = /\.(apk|ipa|plist)\b/i

export function createApps(context: PhoneContext, files: Files): Apps {
  const { chrome, settings, siteUrl } = context

  async function open(url: string, params?: Record<string, unknown>) {
    const found = appFor(url)
    if (!found || (found.name && !settings.apps[found.name]))
      return { ok: false as const, msg: 'Application not installed' }
    const told = params ? JSON.stringify(params) : ''
    const goodsPage = goodsPageIn(url + told, siteUrl)
    void inOtherApp(context, () =>
      chrome.present(OpenedApp, { app: found.app, url, params: told, goodsPage }, undefined),
    )
    return { ok: true as const }
  }

  const mayInstall = async (name: string) =>
    (await chrome.confirm({ title: '安装应用', msg: name, buttons: ['取消', '安装'] })) === 1

  /** Reads what a package says about itself. A real system would verify this by its signature. */
  async function readPackage(path: string): Promise<Partial<Record<'id' | 'signer' | 'version', string>>> {
    try {
      const content = files.blob(path) ?? (await fetch(path))
      return JSON.parse(await content.text())
    } catch {
      return {}
    }
  }

  /** Replaces the app and restarts it. The package must have the app's own id and signer. */
  async function installPackage(path: string) {
    const { id, signer, version = '' } = await readPackage(path)
    files.remove(path)
    if (id !== manifest.appId || signer !== manifest.signer) return chrome.toast({ msg: '安装包与应用不符，未安装' })
    if (!(await mayInstall(`${manifest.name} ${version}`))) return
    settings.appVersion = version
    location.reload()
  }

  async function installOther(path: string, packageName: string) {
    const { id } = await readPackage(path)
    files.remove(path)
    if (id !== packageName) return chrome.toast({ msg: '安装包与应用不符，未安装' })
    if (!(await mayInstall(appOfPackage(packageName).name))) return
    const name = nameOfPackage(packageName)
    if (name) settings.apps[name] = true
    else settings.packages = [...settings.packages, packageName]
  }

  const isInstalled = (app: string) =>
    settings.apps[nameOfPackage(app) ?? (app as AppName)] ?? settings.packages.includes(app)

  return {
    installed: isInstalled,
    open,
    launch(name) {
      if (!isInstalled(name)) return false
      void inOtherApp(context, () => chrome.present(OpenedApp, { app: appOfPackage(name), url: name }, undefined))
      return true
    },
    async call(number) {
      if ((await chrome.confirm({ msg: number, buttons: ['取消', '呼叫'] })) !== 1) return
      if (isRealPhone()) location.href = `tel:${number}`
      else await inOtherApp(context, () => chrome.present(PhoneCall, { number }, undefined))
    },
    install(path, name) {
      if (name) void installOther(path, name)
      else if (files.exists(path) || packageFile.test(path)) void installPackage(path)
      else void open(path)
    },
  }
}
