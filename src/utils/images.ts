/** The pictures of the app's own screens. */
export const images = {
  startup: { main: '/static/image/guides/startup@2x.png' },
  login: { banner: '/static/image/login/top.png', logo: '/static/image/installs/logo.png' },
  banner: {
    home1Url: '/static/image/home/banner-pic.png',
    home2Url: '/static/image/banner/banner2.jpg',
    home3Url: '/static/image/banner/banner3.jpg',
    contactus: '/static/image/banner/contactus.png',
    loginlogo: '/static/image/installs/logo.png',
    accountSecurity: '/static/image/banner/accountSecurity.png',
  },
  message: { nocontent: '/static/image/message/nocontent.png', nodata: '/static/image/message/nodata.png' },
  guide: {
    guide1: '/static/image/guides/guide1.png',
    guide2: '/static/image/guides/guide2.png',
    guide3: '/static/image/guides/guide3@2x.png',
  },
  extend: {
    againlocation: '/static/image/extend/againlocation.png',
    file: '/static/image/extend/file.png',
    location: '/static/image/extend/location.png',
    location3: '/static/image/extend/location%403x.png',
    pause: '/static/image/extend/pause.png',
    play: '/static/image/extend/play.png',
    pluse: '/static/image/extend/plus.png',
    record: '/static/image/extend/record.png',
    stop: '/static/image/extend/stop.png',
    trash: '/static/image/extend/trash.png',
  },
  common: {
    currentIcon: '/static/image/commons/currentIcon.png',
    defaultIcon: '/static/image/commons/defaultIcon.png',
    agreement: '/static/image/commons/agreement.png',
    // No links are configured.
    wechat_qrcode: '',
    new_edition: '',
    zodud: '',
    userAgreement: '',
    privacyPolicy: '',
    appStore: '',
  },
  /** Stamps on a document: under review, approved, refused. */
  status: {
    review: '/static/image/status/review.png',
    reviewAdopt: '/static/image/status/reviewAdopt.png',
    reviewRefuse: '/static/image/status/reviewRefuse.png',
  },
}
