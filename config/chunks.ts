/**
 * Which modules are bundled into one file. Each page has a file of its own. Shared modules are in a few large files, because
 * many small ones load more slowly.
 */
export const chunks = [
  {
    name: 'common',
    test: /node_modules.@?vue\b|src.engine.\w+\.ts|config.\w+\.(ts|json)|export-helper|preload-helper/,
  },
  { name: 'core', test: /src.(core|engine.page|kit.(scaling|styles))|js-md5/ },
  { name: 'markup', test: /rich-text.(Rich|sanitize)|dompurify/ },
  { name: 'kit', test: /src.kit(?!.popup.Confirm|.details.Description|.shorts)/, minShareCount: 2 },
  { name: 'shorts', test: /src.kit.shorts/ },
  // The part of the robot that other pages need.
  { name: 'robot-gate', test: /src.robot.\w+\.ts/ },
  // Apart from the folders below, because the home page needs only this.
  { name: 'shell', test: /src.shell/, minShareCount: 2 },
  // One file for the shared modules of each folder.
  {
    name: (file: string) => /src.(\w+)/.exec(file)![1],
    debugName: 'folders',
    test: /src.(?!engine)/,
    minShareCount: 2,
  },
]
