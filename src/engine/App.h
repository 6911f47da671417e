// The frame loop.
#pragma once

union SDL_Event;

namespace engine::App {

// Runs until the player closes the window or quit() is called. While the app is in the background the world
// stands still. To close it is to leave it, too: components are told, and what they send then still goes out.
void run();
void quit();

// What the system tells the app: fingers, keys, the window. run() reads it all by itself.
void handle(const SDL_Event& event);

// One frame without drawing: what the player did, then the world. It is the first of so many until the next picture.
void frame(float seconds, int framesToPicture = 1);

// While one of these lives, further frames use the time until the next picture. For loading that takes one step a
// frame while the player waits.
class Hurry {
public:
    Hurry() { ++count_; }
    ~Hurry() { --count_; }
    Hurry(const Hurry&) = delete;
    static bool isAsked() { return count_ > 0; }

private:
    static inline int count_ = 0;
};

} // namespace engine::App
