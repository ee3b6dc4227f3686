import { AppEventBus } from '../../base/app_event_bus'
import { GiftViewEvent } from '../../base/events'
import { LayerState, layer } from '../../live/layer'
import type { ItemTakers } from '../../live/room_messages'
import { nativeLogInfo } from '../../platform/log'
import { dialogRoute, type Route } from '../../platform/pages/route'
import { Button } from '../../ui/controls/button'
import { Icon } from '../../ui/pictures/icon'
import { localImageUrl } from '../../ui/pictures/image_url'
import { NetworkImage } from '../../ui/pictures/network_image'
import styles from './noble_dialogs.module.css'

/** Congratulates the user on a new noble rank. */
class NobleLevelUpState extends LayerState {
  #shown: Route | null = null

  override readonly items: ItemTakers = {
    noble_levelup: ({ icon, text }) => {
      AppEventBus.fire(new GiftViewEvent(GiftViewEvent.ended))
      if (icon && text) this.showNobleLevelUp(icon, text)
      else nativeLogInfo(`tp: noble_levelup, icon:${icon}, text:${text}}`)
    },
  }

  /** A gift can lead over several ranks: the last one is told. */
  showNobleLevelUp(icon: string, text: string): void {
    this.#shown?.close()
    this.#shown = this.context.openOver(
      dialogRoute({
        comesByItself: true,
        build: route => <NobleLevelUpDialog icon={icon} text={text} onClose={() => route.close()} />,
      }),
    )
    this.closeAtEnd(this.#shown)
  }
}

export const nobleLevelUpLayer = layer(NobleLevelUpState)

function NobleLevelUpDialog({ icon, text, onClose }: { icon: string; text: string; onClose: () => void }) {
  return (
    <section
      className={styles.dialog}
      style={{ backgroundImage: `url(${localImageUrl('noble_dialog_bg')})` }}
    >
      <Icon name="noble_dialog_title" size={[180, 44]} label="贵族升级" />
      <NetworkImage
        className={styles.rank}
        url={icon}
        width={80}
        height={80}
        fit="contain"
        fallback={<Icon name="noble_default" size={80} />}
      />
      <p className={styles.text}>{text}</p>
      <Button
        className={`${styles.button} ${styles.gold}`}
        style={{ width: 160, height: 40 }}
        onTap={onClose}
      >
        关闭
      </Button>
    </section>
  )
}
