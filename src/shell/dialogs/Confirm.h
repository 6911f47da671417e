// A question that either answer closes, and a notice with an OK button. Both close by themselves, and call back.
//
//     confirm("確認", "フレンドを解除しますか？", then([this] { ... }));
#pragma once

#include "engine/Callback.h"

#include <string>

void confirm(const std::string& title, const std::string& message, engine::Callback<void()> yes,
    engine::Callback<void()> no = {});

void notice(const std::string& title, const std::string& message, engine::Callback<void()> read = {});
