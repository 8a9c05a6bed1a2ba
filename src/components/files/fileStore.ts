import { addressFor, fetchFile, uploadFiles, type StoredFile, type TransferNeeds } from '@/api/transfer'

export type FileKind = 'image' | 'video' | 'document'

/** Read access to stored files. */
export interface FileSource<Entry extends StoredFile = StoredFile> {
  /** Address for an `img` element. */
  address(file: Entry): string
  /** Downloads a file. A `File` is opened under its own name. */
  fetch(file: Entry): Promise<Blob | File>
  kindOf(file: Entry): FileKind
}

/** Storage for the files of a trade. */
export interface FileStore<Entry extends StoredFile = StoredFile> extends FileSource<Entry> {
  /** Uploads files of one kind, and returns the entries that are sent with the record. */
  upload(files: File[], kind: FileKind): Promise<Entry[]>
}

const kinds: [kind: FileKind, endings: RegExp][] = [
  ['image', /\.(jpe?g|png|gif|webp|bmp)$/i],
  ['video', /\.(mp4|mov|m4v|webm|mkv|avi|3gp)$/i],
]

/** Kind of a file by its extension. Undefined if that is unknown. */
export const kindOfName = (name = ''): FileKind | undefined => kinds.find(([, endings]) => endings.test(name))?.[0]

/** Endpoint of a file service. The address is computed for each call, since it depends on the signed-in user. */
export interface FileEndpoint {
  to: () => string
  needs?: TransferNeeds
}

/** Endpoints of a service that has different addresses to upload, show and download the same files. */
export interface FileEndpoints<Entry extends StoredFile> {
  /** `inOneRequest`: sends all selected pictures together. */
  pictureUpload: FileEndpoint & { inOneRequest?: boolean }
  /** Upload of videos and documents, one per request. */
  otherUpload: FileEndpoint
  pictureDownload: FileEndpoint
  /** Download of files that an `img` element cannot show. By default the same as `pictureDownload`. */
  otherDownload?: FileEndpoint
  /** Query fields that identify a file. */
  query?: (file: Entry) => Record<string, string>
}

/** File store with separate endpoints. `record` converts an uploaded file to the entry of a record. */
export const fileStoreByEndpoints = <Entry extends StoredFile>(
  {
    pictureUpload,
    otherUpload,
    pictureDownload,
    otherDownload = pictureDownload,
    query = ({ filePath = '' }) => ({ filePath }),
  }: FileEndpoints<Entry>,
  record: (storedFile: StoredFile, kind: FileKind) => Entry,
  kindOf: FileStore<Entry>['kindOf'] = ({ fileName }) => kindOfName(fileName) ?? 'document',
): FileStore<Entry> => {
  const send = (endpoint: FileEndpoint, payload: File | File[]) =>
    uploadFiles<StoredFile | StoredFile[]>(endpoint.to(), payload, { ...endpoint.needs, isInBackground: true })
  return {
    async upload(files, kind) {
      const endpoint = kind === 'image' ? pictureUpload : otherUpload
      const storedFiles = await (endpoint === pictureUpload && pictureUpload.inOneRequest
        ? send(endpoint, files)
        : Promise.all(files.map(file => send(endpoint, file) as Promise<StoredFile>)))
      return ([] as StoredFile[]).concat(storedFiles).map(file => record(file, kind))
    },
    address: file => addressFor(pictureDownload.to(), pictureDownload.needs ?? {}, query(file)),
    fetch: file => fetchFile(otherDownload.to(), query(file), otherDownload.needs),
    kindOf,
  }
}

/** File store of a service that has the usual endpoints below one base address. */
export const fileStore = <Entry extends StoredFile>(
  base: () => string,
  record: (storedFile: StoredFile, kind: FileKind) => Entry,
  kindOf?: FileStore<Entry>['kindOf'],
  needs: TransferNeeds = {},
): FileStore<Entry> => {
  const endpoint = (name: string) => ({ to: () => `${base()}/web/file/${name}`, needs })
  const pictureUpload = { ...endpoint('uploadFilesByApp'), inOneRequest: true }
  return fileStoreByEndpoints(
    { pictureUpload, otherUpload: endpoint('uploadFile'), pictureDownload: endpoint('downloadFile') },
    record,
    kindOf,
  )
}
