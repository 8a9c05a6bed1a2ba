import { onUnmounted, watch, type Ref } from 'vue'
import type Sortable from 'sortablejs'

/**
 * Lets the user reorder the rows of a list that have the class "move", by dragging them after a short hold. `onMove` is called
 * with indexes among all rows, and changes the data from which the list is rendered.
 */
export function useDragSort(list: Readonly<Ref<HTMLElement | null>>, onMove: (places: { new: number; old: number }) => void) {
  let sortable: Sortable | undefined
  let nextSibling: Node | null = null
  const stop = () => {
    sortable?.destroy()
    sortable = undefined
  }

  watch(
    list,
    async element => {
      stop()
      if (!element) return
      const { default: SortableList } = await import('sortablejs')
      if (element !== list.value) return
      sortable = SortableList.create(element, {
        draggable: '.move',
        delay: 200,
        // A finger in a glove never holds quite still.
        touchStartThreshold: 5,
        animation: 500,
        onChoose: ({ item }) => (nextSibling = item.nextSibling),
        onEnd({ item, newIndex = 0, oldIndex = 0 }) {
          // Puts the element back to its old position: the list is rendered anew from the changed data.
          element.insertBefore(item, nextSibling)
          if (newIndex !== oldIndex) onMove({ new: newIndex, old: oldIndex })
        },
      })
    },
    { immediate: true, flush: 'post' },
  )
  onUnmounted(stop)
}
