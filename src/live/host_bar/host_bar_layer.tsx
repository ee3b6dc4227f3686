import { LayerState, layer } from '../layer'
import type { ItemTakers } from '../room_messages'
import { DayIncomeController } from './day_income_controller'
import styles from './host_bar_layer.module.css'
import { RoomHostInfoBar } from './host_info_bar'

export class HostBarState extends LayerState {
  readonly dayIncome = new DayIncomeController(this, this.room.hostUid, this.room.liveId)

  override readonly items: ItemTakers = {
    day_income: ({ income }) => {
      if (income !== null) this.dayIncome.income = income
    },
  }

  protected override start(): void {
    this.dayIncome.begin()
  }
}

export const hostBarLayer = layer(HostBarState, {
  overlay: ({ state: { room, dayIncome } }) => (
    <div className={styles.place}>
      <RoomHostInfoBar
        host={room.host}
        income={dayIncome.income}
        onOpen={() => room.showPerson(room.host, { pos: 1 })}
        onFollow={room.isHost ? undefined : () => room.followHost?.() ?? Promise.resolve(false)}
      />
    </div>
  ),
})
