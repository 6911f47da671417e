#pragma once

#include "toolkit/DateTime.h"

namespace Vel {

// How long ago something was, as players are told of each other: "3日前".
std::string timeAgo(DateTime date);

} // namespace Vel
