import type { JsonObject } from '../../models/record'
import { RoomLayerState, roomLayer } from '../room_layer'
import { DayIncomeController } from './day_income_controller'
import styles from './host_bar_layer.module.css'
import { RoomHostInfoBar } from './host_info_bar'

export class HostBarLayerState extends RoomLayerState {
  readonly dayIncome = new DayIncomeController(this, this.room.hostUid, this.room.liveId)

  override readonly items = {
    day_income: ({ income }: JsonObject) => {
      if (typeof income === 'number') this.dayIncome.income = income
    },
  }

  protected override start(): void {
    this.dayIncome.begin()
  }
}

export const hostBarLayer = roomLayer({
  State: HostBarLayerState,
  View: ({ state: { room, dayIncome } }) => (
    <div className={styles.place}>
      <RoomHostInfoBar
        host={room.roomInfo.userInfo}
        income={dayIncome.income}
        onFollow={() => room.followHost()}
      />
    </div>
  ),
})
