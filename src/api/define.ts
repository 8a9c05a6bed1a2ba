/** A setting of the deployment, read when the app is built. Settings without a default are required for a build. */
const setting = (name: string, fallback = ''): string => import.meta.env[`VITE_${name}`] ?? fallback

export const define = {
  baseURL: {
    api: setting('API'),
    gatewayApi: setting('GATEWAY'),
    sso: setting('SSO'),
    /** The host that sends sign-in codes to phones. */
    saas: setting('SAAS'),
    wsApi: setting('WS'),
    portalFile: setting('PORTAL_FILE'),
    qrFile: setting('QR_FILE'),
    mtFile: setting('MT_FILE'),
    pmFile: setting('PM_FILE'),
    emFile: setting('EM_FILE'),
    omFile: setting('OM_FILE'),
  },
  comUploadUrl: setting('UPLOADS'),
  /** Appended to the address of a video, gives the address of a still picture of it. */
  videoStill: setting('VIDEO_STILL', '?x-oss-process=video/snapshot,t_0,f_jpg'),
  envIndex: Number(setting('ENV_INDEX', '1')),
  /** Sent as `dversion`: the version of the data that this client understands. */
  dataVersion: setting('DATA_VERSION', '1'),
  notice: { login: setting('NOTICE_LOGIN', 'dezazov'), passCode: setting('NOTICE_PASS_CODE') },
  /** The app's group of links in the permission service. */
  linkSign: setting('LINK_SIGN'),
  /** The menu entry that leads to work reporting. */
  workReportEntry: setting('WORK_REPORT_ENTRY', 'ffe56e2e4e534ce3a9ce728e3c151fe4'),
  ownerNotice: setting('OWNER_NOTICE'),
}

/** Joins a base and a path with one "/" between them, whether or not the base ends in one. */
export const joinUrl = (base: string, path: string) => `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`
