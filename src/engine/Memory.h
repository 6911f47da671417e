// To get a page from the system can take longer than the work that fills it, and would hold frames up. So the
// main thread's small blocks come from memory that is there already.
#pragma once

namespace engine::Memory {

// First of all: fetches as much as each game needs.
void prepare();

} // namespace engine::Memory
