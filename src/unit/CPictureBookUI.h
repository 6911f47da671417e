// The picture book of all units.
#pragma once

#include "shell/overlay/Panel.h"

inline constexpr Panel GetPictureBookObject{"unit/picture_book"};
