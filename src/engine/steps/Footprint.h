// How much of the machine the running program takes.
#pragma once

#include <string>

namespace engine {

// Such as "231 MB resident (88 of them program files), 74 MB allocated, 35 MB of pictures on the card, 1203 objects".
// Without a graphics card, its pictures are part of what is resident and allocated.
std::string footprint();

} // namespace engine
