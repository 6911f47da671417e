#pragma once

#include <functional>

// The one thread beside the main one that the toolkit lends out, for long work on files.
namespace Vel::C {

// Runs the function on the thread. Does nothing while the thread is taken: it stays so until stopThread.
void startThread(std::function<void()> func);

// Waits for the function's end and gives the thread free.
void stopThread();

} // namespace Vel::C
