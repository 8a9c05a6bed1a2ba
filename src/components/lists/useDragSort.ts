import { onUnmounted, watch, type Ref } from 'vue'
import type Sortable from 'sortablejs'

/**
 * Lets the user drag those rows of a list that carry the class "move" into a new order, after holding them for a moment. The
 * places count from 0 among all rows; `moved` changes the data, and the list is drawn from that.
 */
export function useDragSort(list: Readonly<Ref<HTMLElement | null>>, moved: (places: { new: number; old: number }) => void) {
  let sortable: Sortable | undefined
  let next: Node | null = null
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
        onChoose: ({ item }) => (next = item.nextSibling),
        onEnd({ item, newIndex = 0, oldIndex = 0 }) {
          // The row goes back to where it was drawn: moving it is up to whoever draws the list.
          element.insertBefore(item, next)
          if (newIndex !== oldIndex) moved({ new: newIndex, old: oldIndex })
        },
      })
    },
    { immediate: true, flush: 'post' },
  )
  onUnmounted(stop)
}
