// The frame loop.
#pragma once

namespace engine::App {

// Runs until the player closes the window or quit() is called. While the app is in the background the world
// stands still.
void run();
void quit();

// One frame without drawing: what the player did, then the world.
void frame(float seconds);

} // namespace engine::App
