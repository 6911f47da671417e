// A question that either answer closes. "Yes" calls back, "no" does nothing.
//
//     confirm("確認", "フレンドを解除しますか？", then([this] { ... }));
#pragma once

#include "engine/Callback.h"

#include <string>

void confirm(const std::string& title, const std::string& message, engine::Callback<void()> yes);
