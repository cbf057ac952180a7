/// <reference types="expo/types/metro-require" />
import type { ComponentType } from 'react';

interface StoryFile {
  /** The exported components by name. Each shows one state of the widget. */
  states: Record<string, ComponentType>;
  /** Whether each state needs the whole screen. Such states are shown one at a time. */
  fullScreen: boolean;
}

/** The stories by the name of their widget. Every file in kit/stories is added automatically. */
export const stories: Record<string, StoryFile> = {};

const files = require.context('./stories', false, /\.tsx$/);
for (const file of files.keys()) {
  const { fullScreen = false, ...states } = files<Record<string, ComponentType>>(file);
  stories[file.replace(/^\.\/|\.tsx$/g, '')] = { states, fullScreen: Boolean(fullScreen) };
}
