// The panels that slide in over the home screen. Their templates carry a CCommonAction.
#pragma once

#include "shell/overlay/Panel.h"

inline constexpr Panel GetFriendObject{"home/friends"};
inline constexpr Panel GetMissionObject{"home/missions"};
inline constexpr Panel GetPresentObject{"home/presents"};
