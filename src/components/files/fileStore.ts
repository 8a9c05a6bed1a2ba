import { addressFor, fetchFile, uploadFiles, type StoredFile, type TransferNeeds } from '@/api/transfer'

export type FileKind = 'image' | 'video' | 'document'

/** Where files are looked at. */
export interface FileSource<Entry extends StoredFile = StoredFile> {
  /** For a picture tag. */
  address(file: Entry): string
  /** A file that has a name of its own opens with that. */
  fetch(file: Entry): Promise<Blob | File>
  kindOf(file: Entry): FileKind
}

/** Where the files of a trade lie. */
export interface FileStore<Entry extends StoredFile = StoredFile> extends FileSource<Entry> {
  /** Keeps files of one kind, and gives what is sent with the record from then on. */
  upload(files: File[], kind: FileKind): Promise<Entry[]>
}

const kinds: [kind: FileKind, endings: RegExp][] = [
  ['image', /\.(jpe?g|png|gif|webp|bmp)$/i],
  ['video', /\.(mp4|mov|m4v|webm|mkv|avi|3gp)$/i],
]

/** What a file is, by its last ending. Nothing: its name has none that is known. */
export const kindOfName = (name = ''): FileKind | undefined => kinds.find(([, endings]) => endings.test(name))?.[0]

/** An address of a file service. It is worked out at each call, since it depends on who is signed in. */
export interface FileWay {
  to: () => string
  needs?: TransferNeeds
}

/** Some services take, show and play the same files at different addresses. */
export interface FileWays<Entry extends StoredFile> {
  /** `together`: it takes all that were chosen at once. */
  pictures: FileWay & { together?: boolean }
  /** Videos and documents, one by one. */
  others: FileWay
  shown: FileWay
  /** Where what a picture tag cannot show comes from, if not from there too. */
  played?: FileWay
  /** What names a file there. */
  query?: (file: Entry) => Record<string, string>
}

/** The files behind such addresses. `record` makes the entry of a record out of what the service has kept. */
export const filesBy = <Entry extends StoredFile>(
  { pictures, others, shown, played = shown, query = ({ filePath = '' }) => ({ filePath }) }: FileWays<Entry>,
  record: (kept: StoredFile, kind: FileKind) => Entry,
  kindOf: FileStore<Entry>['kindOf'] = ({ fileName }) => kindOfName(fileName) ?? 'document',
): FileStore<Entry> => {
  const send = (way: FileWay, sent: File | File[]) =>
    uploadFiles<StoredFile | StoredFile[]>(way.to(), sent, { ...way.needs, aside: true })
  return {
    async upload(files, kind) {
      const way = kind === 'image' ? pictures : others
      const kept = await (way === pictures && pictures.together
        ? send(way, files)
        : Promise.all(files.map(file => send(way, file) as Promise<StoredFile>)))
      return ([] as StoredFile[]).concat(kept).map(file => record(file, kind))
    },
    address: file => addressFor(shown.to(), shown.needs ?? {}, query(file)),
    fetch: file => fetchFile(played.to(), query(file), played.needs),
    kindOf,
  }
}

/** The files of a service that has all its addresses below one base. */
export const fileStore = <Entry extends StoredFile>(
  base: () => string,
  record: (kept: StoredFile, kind: FileKind) => Entry,
  kindOf?: FileStore<Entry>['kindOf'],
  needs: TransferNeeds = {},
): FileStore<Entry> => {
  const way = (name: string) => ({ to: () => `${base()}/web/file/${name}`, needs })
  const pictures = { ...way('uploadFilesByApp'), together: true }
  return filesBy({ pictures, others: way('uploadFile'), shown: way('downloadFile') }, record, kindOf)
}
