/// <reference types="expo/types/metro-require" />
import type { ComponentType } from 'react';

interface StoryFile {
  /** Every exported component is a state of the widget, and is shown under its name. */
  states: Record<string, ComponentType>;
  /** With true each state needs the whole screen, so they are shown one at a time. */
  fullScreen: boolean;
}

/** The widgets by their names. Each file in kit/stories is one, and need not be registered. */
export const stories: Record<string, StoryFile> = {};

const files = require.context('./stories', false, /\.tsx$/);
for (const file of files.keys()) {
  const { fullScreen = false, ...states } = files<Record<string, ComponentType>>(file);
  stories[file.replace(/^\.\/|\.tsx$/g, '')] = { states, fullScreen: Boolean(fullScreen) };
}
