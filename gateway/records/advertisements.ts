import type { PicturePath } from './values'

export interface Advertisement {
  id: number
  /** The code of the page that shows it. */
  position: string
  title: string
  image: PicturePath
  /** An article of its own, as HTML, or a page of the app. */
  opens: { article: string } | { route: string }
}
