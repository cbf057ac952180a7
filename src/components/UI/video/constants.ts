export const PLAYBACK_ICON_SIZE = 15;
export const DOT_SIZE = 12;
export const PROGRESS_BAR_HEIGHT = 4;
export const CONTROLS_PANEL_HEIGHT = 70;
