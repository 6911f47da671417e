// The one clock of the program. Tests and replays set it. Only what paces the frames reads the machine's time
// itself.
#pragma once

#include <cstdint>

namespace engine::Time {

// Seconds from the frame before this one to this one.
float frameStep();

// The game goes by ticks, 60 a second. Every frame is one, unless the display shows more of them: then what
// moves goes on in each frame, and what is counted, starts or ends does so in those that are ticks.
bool isTick();
// How many there have been.
int64_t tickCount();

// How many ticks this frame lasts: 1, or 0.5 at 120 frames a second.
float ticks();

// Seconds since the program started, counted in frames.
double sinceStart();

// The wall clock, in milliseconds since 1970 (UTC).
int64_t now();

// Seconds that this thread has worked so far. Waiting does not count, nor what else the machine does.
double worked();

// Begins a frame that lasts so long.
void advance(float seconds);

// Fixes the wall clock at a moment, from where it goes on with the frames; release() returns to the
// machine's.
void fix(int64_t milliseconds);
void release();

} // namespace engine::Time
