import { computed, ref } from 'vue'
import { engine, H, on } from '@/engine/page'
import { patiently, pelDoajaxRequestVux, wholeAddress, type Value } from '@/core'
import { liveStates, type LiveRecord } from '../record'
import { talkTypes, type LiveImMessage } from './talk'

/** The state of a live room for its viewers. It begins with what the opening page has passed. */
export function useViewing(known: LiveRecord | '', aid: Value) {
  const live = ref(known || undefined)
  const state = ref(known ? Number(known.status) : undefined)
  const isCleared = ref(false)

  const isOnAir = computed(() => state.value === liveStates.onAir)

  /**
   * Tells the window, which has the player, what to play. After a failure the player tries again when there is
   * something else to play.
   */
  function play() {
    if (live.value && (isOnAir.value || state.value === liveStates.failed))
      H.execScript('', '', 'playVideo', live.value.bourl ?? '', live.value.img)
  }

  const tellOutcome = patiently(load)

  async function load() {
    const before = state.value
    const reply = await pelDoajaxRequestVux<LiveRecord>('anchor_user/LiveDetails', 'POST', { id: aid })
    tellOutcome(reply !== undefined)
    // A message has changed the state during the call, so the answer is out of date.
    if (state.value !== before) return
    if (reply?.code === 1) {
      live.value = reply.data
      state.value = Number(reply.data.status)
      isCleared.value = false
    } else if (!live.value) {
      state.value = reply ? liveStates.away : liveStates.silent
    }
    if (isOnAir.value) play()
    else H.sendEvent('stopVideo')
  }

  function stop(newState: number) {
    H.sendEvent('stopVideo')
    state.value = newState
  }

  function onMessage({ type, num, now_goods, goods_data, bourl }: LiveImMessage) {
    if (live.value && type === talkTypes.came && Number(num)) live.value.views_number = num!
    if (live.value && type === talkTypes.explains) {
      // The message goes to all phones, so its addresses may have no host.
      live.value.now_goods = now_goods ? { ...now_goods, img: wholeAddress(now_goods.img) } : ''
      if (bourl) live.value.bourl = wholeAddress(bourl)
      play()
    }
    // Viewers who stay after a broadcast see the next one begin. It may follow at once, with other goods.
    const isNext = !isOnAir.value || (goods_data && String(goods_data) !== String(live.value?.goods_data))
    if (type === talkTypes.explains && state.value !== liveStates.failed && isNext) void load()
    if (type === talkTypes.end) stop(liveStates.over)
    if (type === talkTypes.banned) stop(liveStates.banned)
  }

  on('videoUrlError', () => {
    const isOwnFault = engine.device.facts.connectionType === 'none'
    state.value = isOwnFault ? liveStates.silent : liveStates.failed
  })
  on('videoIsBack', () => {
    state.value = liveStates.onAir
    void load()
  })
  // While the picture has stopped, the server's state isn't used.
  for (const news of ['focusOnOperation', 'loginSuccessEvent', 'online'] as const)
    on(news, () => state.value !== liveStates.failed && load())
  play()
  void load()

  return { live, state, isOnAir, isCleared, onMessage }
}
