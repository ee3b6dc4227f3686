import { observer } from 'mobx-react-lite'
import { AgreementLink } from '../../app/router/agreement_link'
import { privacyUrl, serviceAgreementUrl } from '../../app/router/agreements'
import { Button } from '../../ui/controls/button'
import { Form } from '../../ui/controls/form'
import { IconButton } from '../../ui/controls/icon_button'
import { TextField } from '../../ui/controls/text_field'
import { Icon } from '../../ui/pictures/icon'
import { NetworkImage } from '../../ui/pictures/network_image'
import { openBeautySheet } from '../beauty/open_beauty_sheet'
import type { BroadcasterLivePageState } from '../broadcaster_live_page_state'
import styles from './start_live_page.module.css'
import { StartLiveShareSelector } from './start_live_share_selector'

const LONGEST_TITLE = 30

/** Before the live: how it will look, over the camera's picture. */
export const StartLivePage = observer(function StartLivePage({ room }: { room: BroadcasterLivePageState }) {
  const state = room.preparation
  return (
    <Form className={`${styles.page} ${room.overlayHidden ? styles.hidden : ''}`}>
      <div className={styles.tools}>
        <IconButton
          icon="launch_camera_on"
          size={26}
          label="切换摄像头"
          onTap={() => room.sender.switchCameraFacing()}
        />
        <IconButton icon="close_icon" size={24} label="关闭" onTap={() => room.leavePage()} />
      </div>
      <div className={styles.card}>
        <button
          type="button"
          className={styles.cover}
          aria-label="更换封面"
          aria-busy={state.changeCover.busy || undefined}
          onClick={() => void state.changeCover()}
        >
          {state.coverUrl ? (
            <NetworkImage url={state.coverUrl} width={65} height={65} />
          ) : (
            <Icon name="live_cover_add" size={25} />
          )}
          <span className={styles.change}>更换封面</span>
        </button>
        <label className={styles.title}>
          直播标题
          <TextField
            value={state.titleText}
            maxLength={LONGEST_TITLE}
            enterKeyHint="done"
            placeholder="# 添加一个标题 #"
            onTyped={text => {
              state.titleText = text
            }}
          />
        </label>
      </div>
      <div className={styles.foot}>
        <StartLiveShareSelector room={room} />
        <div className={styles.buttons}>
          <Button
            size="large"
            look="white"
            className={styles.beauty}
            onTap={() => void openBeautySheet(room)}
          >
            <img src="assets/images/room_preview_beanuty_icon.png" alt="" width={20} height={20} />
            美颜
          </Button>
          <Button
            size="large"
            acts
            className={styles.start}
            busy={state.startLive.busy || !room.liveId}
            onTap={() => void state.startLive()}
          >
            开始直播
          </Button>
        </div>
        <p className={styles.agreements}>
          直播即代表你同意
          <AgreementLink url={serviceAgreementUrl()}>《星澜直播服务协议》</AgreementLink>和
          <AgreementLink url={privacyUrl()}>《星澜直播隐私政策》</AgreementLink>
        </p>
      </div>
    </Form>
  )
})
