import { defineComponent, type PropType } from 'vue'
import type { Plain } from '@/engine/page'
import type { Module } from '../module'

/** Creates the component for a kind of module that shows nothing. It only runs `setup`. */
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
