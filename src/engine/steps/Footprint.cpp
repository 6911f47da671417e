/*
 * Builds one line of text from the system's status file, the allocator's counters, the card's
 * pictures and the tree of objects, all read anew at each call.
 */
#include "engine/steps/Footprint.h"

#include "engine/World.h"
#include "engine/draw/CardRoom.h"

#include <fstream>
#include <malloc.h>

namespace engine {
namespace {

// A line of the system's account of this process, in MB.
size_t systemCount(std::string_view name) {
    std::ifstream lines("/proc/self/status");
    // "VmRSS:  236544 kB" gives 231: one character is skipped for the colon, stoul passes the
    // blanks and stops at the unit, and the shift divides by 1024. Without such a line it is 0.
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(name)) return std::stoul(line.substr(name.size() + 1)) >> 10;
    return 0;
}

size_t objectsBelow(const Object& object) {
    // The object itself is not counted, so the root is missing from the total.
    size_t count = 0;
    for (const Object* child : object.children()) count += 1 + objectsBelow(*child);
    return count;
}

} // namespace

std::string footprint() {
    // Large blocks are mapped outside the heap and counted apart, hence the sum of two fields
    // below.
    const auto allocated = mallinfo2();
    const auto megabytes = [](size_t bytes) { return std::to_string(bytes >> 20) + " MB "; };
    return std::to_string(systemCount("VmRSS")) + " MB resident (" + std::to_string(systemCount("RssFile")) +
           " of them program files), " + megabytes(allocated.uordblks + allocated.hblkhd) + "allocated, " +
           megabytes(CardRoom::taken()) + "of pictures on the card, " +
           std::to_string(objectsBelow(World::root())) + " objects";
}

} // namespace engine
