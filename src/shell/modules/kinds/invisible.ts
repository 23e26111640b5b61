import { defineComponent, type PropType } from 'vue'
import type { Plain } from '@/engine/page'
import type { Module } from '../module'

/** A kind of module that shows nothing itself: its setup does all. */
export const invisible = <Settings = Plain>(setup: (module: Module<Settings>) => void) =>
  defineComponent({
    props: {
      module: { type: Object as PropType<Module<Settings>>, required: true },
      position: { type: Number, required: true },
    },
    setup(props) {
      setup(props.module as Module<Settings>)
      return () => null
    },
  })
