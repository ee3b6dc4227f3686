import { observer } from 'mobx-react-lite'
import { DotSliderThumbShape, RangeSlider } from '../ui/controls/slider'
import { ageText, type FilterSettings, MAX_AGE, sexes } from './filter_settings'
import styles from './filter_sheet.module.css'

/** Chooses whom to see. It changes the settings alone; whoever opened it applies them when it has closed. */
export const FilterSheet = observer(function FilterSheet({ filter }: { filter: FilterSettings }) {
  const { sex, minAge, maxAge } = filter
  return (
    <section className={styles.sheet} aria-label="筛选">
      <h2 className={styles.title}>Ta的性别</h2>
      <div className={styles.sexes}>
        {sexes.map(choice => (
          <button
            key={choice}
            type="button"
            aria-pressed={choice === sex}
            className={styles.sex}
            data-reach
            onClick={() => {
              filter.sex = choice
            }}
          >
            {choice}
          </button>
        ))}
      </div>
      <h2 className={styles.title}>Ta的年龄</h2>
      <div className={styles.ages}>
        <span>{ageText(minAge, 0)}</span>
        <span>{ageText(maxAge, MAX_AGE)}</span>
      </div>
      <RangeSlider
        max={MAX_AGE}
        values={[minAge, maxAge]}
        onChange={([min, max]) => {
          filter.minAge = min
          // A highest age of 0 would mean no limit to the service.
          filter.maxAge = Math.max(1, max)
        }}
        labels={['最小年龄', '最大年龄']}
        valueText={age => (age % MAX_AGE === 0 ? '不限' : String(age))}
        thumbShape={DotSliderThumbShape}
        activeColor="#ffd03d"
        inactiveColor="#ededed"
      />
      <div className={styles.scale} aria-hidden>
        {['不限', 10, 20, 30, 40, '不限'].map((mark, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a mark is its place
          <span key={place}>{mark}</span>
        ))}
      </div>
    </section>
  )
})
