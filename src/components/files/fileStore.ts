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

/**
 * The files of a service. `base` is worked out at each call, since it depends on who is signed in. `record` makes the entry of a
 * record out of what the service has kept.
 */
export const fileStore = <Entry extends StoredFile>(
  base: () => string,
  record: (kept: StoredFile, kind: FileKind) => Entry,
  kindOf: FileStore<Entry>['kindOf'] = ({ fileName }) => kindOfName(fileName) ?? 'document',
  needs: TransferNeeds = {},
): FileStore<Entry> => {
  const download = () => `${base()}/web/file/downloadFile`
  return {
    async upload(files, kind) {
      const [service, sent] = kind === 'image' ? ['uploadFilesByApp', files] : ['uploadFile', files[0]]
      const kept = await uploadFiles<StoredFile | StoredFile[]>(`${base()}/web/file/${service}`, sent, { ...needs, aside: true })
      return ([] as StoredFile[]).concat(kept).map(file => record(file, kind))
    },
    address: ({ filePath = '' }) => addressFor(download(), needs, { filePath }),
    fetch: ({ filePath = '' }) => fetchFile(download(), { filePath }, needs),
    kindOf,
  }
}
