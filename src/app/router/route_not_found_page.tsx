import { usePageContext } from '../../platform/pages/page_views'
import { Button } from '../../ui/controls/button'
import styles from './route_not_found_page.module.css'

/** What a route name without a page opens. */
export function RouteNotFoundPage() {
  const { route } = usePageContext()
  return (
    <div className={styles.ground}>
      <div className={styles.card} role="alert">
        <h1>404</h1>
        <p>您要的页面找不到了 {route.name}</p>
        <Button onTap={() => route.close()}>OK</Button>
      </div>
    </div>
  )
}
