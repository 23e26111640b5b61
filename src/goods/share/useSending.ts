/*
 * Sends the page's pictures and texts to a share channel, the phone's storage, a mini program card
 * or the posting robot. Pictures come from the selection or directly from the material, texts from
 * useTexts. Every action goes through once() under a key of its own.
 */
import { pelDodownloadResourceVux, pelDoisJurisdictionVux, savePictures, setting, uid } from '@/core'
import { toast, useOnce } from '@/kit'
import { pelDorobotshowshareVux } from '@/robot'
import { prepareMoments, Share, shareTogether, type ShareChannel } from '@/sharing'
import type { ShareMaterial, ShareParam } from './material'
import type { Selection } from './useSelection'
import type { Texts } from './useTexts'

const task = 'shareGoods'

/** The actions that share or save the pictures and texts of the page. */
export function useSending(param: ShareParam, material: ShareMaterial, selection: Selection, texts: Texts) {
  const { busy, once } = useOnce()

  async function share(channel: ShareChannel) {
    const { pictures } = selection
    if (!pictures.length) return toast.fail('请选择图片')
    // A single picture goes out without the text, even to wxCircle, because this check comes
    // first. Only xinLang gets the text with one picture.
    if (pictures.length === 1 && channel !== 'xinLang') return Share.oneImage(channel, pictures[0], '', task)
    if (channel === 'wxCircle') return prepareMoments(pictures, texts.fullText)
    return shareTogether(pictures, texts.fullText, channel, task)
  }

  /** Saves the selected pictures, or with `all` every picture and the video. */
  async function save(mode?: 'all') {
    const pictures = mode === 'all' ? material.pictures : selection.pictures
    const video = mode === 'all' || selection.hasVideo ? param.video : ''
    // A video alone is enough. Checking this first avoids asking for the storage permission when
    // there is nothing to save.
    if (!video && !pictures.length) return toast.fail('请选择图片')
    if (!(await pelDoisJurisdictionVux('storage'))) return
    if (video) await pelDodownloadResourceVux(video, '视频保存成功')
    if (pictures.length) await savePictures(pictures)
  }

  async function sendCard() {
    const { type, goods } = material
    // The goods may be undefined until the server has replied, unless the page was opened with
    // them.
    if (!type || !param.id || !goods) return toast.fail('商品状态异常')
    const path = `${setting().xiao?.url}?style=${type}&goodsId=${param.id}&supplierid=${goods.supplierid ?? ''}`
    await Share.programgoodsWX(path, goods)
  }

  /** Gives the pictures without the poster and the text to the posting robot. */
  function showshare(type: 'group' | 'circle') {
    // For id 12 on "tb" and user 7 this gives "12tb7robotlimit". Group and circle share the key.
    const timekey = `${param.id}${material.type}${uid()}robotlimit`
    // The poster is the first picture, so slice(1) drops it. The text goes without the comment and
    // the frame.
    return pelDorobotshowshareVux(material.pictures.slice(1), texts.text, material.texts?.keysLink ?? '', type, timekey)
  }

  return {
    busy,
    pelDoshareImageVux: (channel: ShareChannel) => once(channel, () => share(channel)),
    pelDodownallVux: (mode?: 'all') => once(mode ?? 'save', () => save(mode)),
    pelDoprogramVux: () => once('program', sendCard),
    showshare: (type: 'group' | 'circle') => once(type, () => showshare(type)),
  }
}
