/** The looks of the personal centre's header, from the first module of its design. */
export interface UserHeaderLook {
  bgcolor?: string
  noticebg_color?: string
  noticetitlecolor?: string
  noticeremarkcolor?: string
  noticebtncolor?: string
  noticebtnbg_color?: string
  /** Whether there is a button to invite friends. */
  saoma?: string | number
  /** Whether there is a button for messages. */
  tongzhi?: string | number
  /** Whether there is a button for settings. */
  shezhi?: string | number
  invitcolor?: string
  invitbgcolor?: string
  titlecolor?: string
  gradecolor?: string
  gradebg_color?: string
  namecolor?: string
  codecolor?: string
  codebgcolor?: string
  showcolor?: string
  showbgcolor?: string
  copycolor?: string
  copybgcolor?: string
  wxcolor?: string
  wxbgcolor?: string
  upgradebg_color?: string
  upgradecolor?: string
  upgradevipcolor?: string
  cardbg_color?: string
  cardbg_img_two?: string
  cashtitlecolor?: string
  cashcolor?: string
  cashhint?: string
  butbg_color?: string
  butcolor?: string
  timecolor?: string
  timetitlecolor?: string
}
