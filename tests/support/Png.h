// A picture for tests, as one is downloaded.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/file/Files.h"

#include <gtest/gtest.h>

// All of it has the one colour.
inline std::string png(int width, int height, engine::Pixel color = {0, 0, 0, 255}) {
    const std::string file = testing::TempDir() + "picture" + std::to_string(getpid()) + ".png";
    const auto pixels = std::vector(size_t(width) * size_t(height), color);
    engine::Texture::create(width, height, pixels)->savePng(file);
    const std::string bytes = engine::Files::read(file).value_or("");
    engine::Files::remove(file);
    return bytes;
}
