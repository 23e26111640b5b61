/**
 * Which code comes in one file. A page has its own and loads what it shares with others in few and large ones: a browser
 * takes longer for ten files than for their content.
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
  // All that most pages need of the robot.
  { name: 'robot-gate', test: /src.robot.\w+\.ts/ },
  // The home page needs it, and nothing of the folders that show page designs as well.
  { name: 'shell', test: /src.shell/, minShareCount: 2 },
  // What the pages of a folder share, and what it shows to others.
  {
    name: (file: string) => /src.(\w+)/.exec(file)![1],
    debugName: 'folders',
    test: /src.(?!engine)/,
    minShareCount: 2,
  },
]
