#pragma once

#include "toolkit/action/Node.h"

#include <string>

// A node that plays one of the battle's banners, such as "04_player_turn", and ends with it.
Vel::NodeRef playBanner(std::string animation);
