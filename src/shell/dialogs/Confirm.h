// A question that either answer closes, and which then calls back.
//
//     confirm("確認", "フレンドを解除しますか？", then([this] { ... }));
#pragma once

#include "engine/Callback.h"

#include <string>

void confirm(const std::string& title, const std::string& message, engine::Callback<void()> yes,
    engine::Callback<void()> no = {});
