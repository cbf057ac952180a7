/// <reference types="expo/types/metro-require" />
import type { ComponentType } from 'react';

interface StoryFile {
  /** Every exported component is one state of the widget, shown under its name. */
  states: Record<string, ComponentType>;
  /** The states need the whole screen and are shown one at a time. */
  fullScreen: boolean;
}

/** The widgets by their names: each file of kit/stories is one, and nobody registers it. */
export const stories: Record<string, StoryFile> = {};

const files = require.context('./stories', false, /\.tsx$/);
for (const file of files.keys()) {
  const { fullScreen = false, ...states } = files<Record<string, ComponentType>>(file);
  stories[file.replace(/^\.\/|\.tsx$/g, '')] = { states, fullScreen: Boolean(fullScreen) };
}
