/*
 * Keeps the category tabs of the home page and the paged goods list behind each. `loadInit`
 * fetches the categories and `takeCategories` rebuilds the tabs, which are replaced as a whole
 * because they sit in a shallow ref. `bottomIndex` selects the current tab, and `showTab` loads
 * that tab's list if needed.
 */
import { computed, ref, shallowRef } from 'vue'
import type { Numeric } from '@/api'
import type { GoodsCard, GoodsCategory } from '@/api/catalogue'
import { createLoader } from '@/common/loader'
import { createPagedList, type PagedList } from '@/common/pagedList'
import { postPublic } from '@/common/req/request'
import { listOf } from '@/common/values'
import { toast } from '@/platform/feedback'

const pageSize = 10

interface HomeCategoryTab extends GoodsCategory {
  list: PagedList<GoodsCard>
}

async function askPage(cid: Numeric, page: number) {
  const answer = await postPublic('app.search.listdetail', { cid, page, pageSize, showAdr: 4 })
  // A failure code that comes without a message is shown as the message itself, so a bare 500
  // reads "500".
  if (!answer.code || answer.code === 200 || answer.message) return answer
  const message = String(answer.code)
  toast(message)
  return { ...answer, message }
}

/** The categories of the home tab, each with a paged list that is loaded when its tab is first shown. */
export function useCategoryTabs() {
  const loader = createLoader()
  const tabs = shallowRef<HomeCategoryTab[]>([])
  const bottomIndex = ref(0)
  const current = computed(() => tabs.value[bottomIndex.value])

  function getList() {
    if (!current.value) return
    const { cate_id, list } = current.value
    void list.start({
      ask: (page) => askPage(cate_id, page),
      rows({ pro }, page) {
        if (page > 1 && !pro?.length) toast('没有更多数据了')
        return pro
      },
    })
  }

  function showTab() {
    const { loaded, loading } = current.value?.list.loader ?? {}
    // A list already loaded or on its way is left alone, so switching back and forth does not
    // start it again.
    if (!loaded && !loading) getList()
  }

  function takeCategories(categories: GoodsCategory[]) {
    const shown = current.value
    // Kept within the new categories: index 4 with three of them becomes 2, and with none it
    // becomes 0.
    bottomIndex.value = Math.max(0, Math.min(bottomIndex.value, categories.length - 1))
    // The list on screen stays until its first page is there again, so coming back from goods does not blank it.
    const stays = shown && shown.cate_id === categories[bottomIndex.value]?.cate_id
    tabs.value = categories.map((category, at) => ({
      ...category,
      list: stays && at === bottomIndex.value ? shown.list : createPagedList({ pageSize, footerFrom: 1 }),
    }))
    // A kept list already has its source and just refreshes; a new one must be started.
    if (stays) void shown.list.refresh()
    else getList()
  }

  const loadInit = () =>
    loader.run(
      () => postPublic('app/search/index'),
      (categories) => Array.isArray(categories) && takeCategories(listOf(categories)),
    )

  return { loader, tabs, bottomIndex, current, loadInit, getList, showTab }
}
