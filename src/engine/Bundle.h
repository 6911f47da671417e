// A file that packs many assets: pictures, sounds, templates, animations. The sample world's packer
// (world/pack.py) writes them.
//
// The file is the word "BUNDLE1\n", the length of the index (four bytes, lowest first), the index as JSON
//     { "main": "images/a.png", "assets": [ { "path": "images/a.png", "kind": "texture", "at": 0, "size": 812
//     } ] }
// and the assets' bytes, counted from where the index ends.
#pragma once

#include "engine/file/Bytes.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Bundle {
public:
    // What to make of an asset's bytes.
    enum class Kind {
        Texture,   // PNG or JPEG
        Atlas,     // JSON: the sprites' names, each with the path of its texture in this bundle
        Template,  // JSON: an object with all below it
        Animation, // JSON: for the sprite-animation player
        Sound,     // WAV, OGG or MP3
        Data
    };

    struct Asset {
        std::string path;
        Kind kind = Kind::Data;
        std::string_view bytes; // as long as the bundle lives
    };

    // Reads the index, and the rest as it is used. A file that is missing gives none; a damaged one also one
    // log line that says why.
    static std::shared_ptr<const Bundle> open(const std::filesystem::path& file);

    // Whether there is such a file with everything in it that its index names, each picture and sound with a
    // whole head.
    static bool isWhole(const std::filesystem::path& file);

    // In the order in which they were packed.
    const std::vector<Asset>& assets() const { return assets_; }
    // None when there is no such asset. Upper and lower case count as the same.
    const Asset* find(std::string_view path) const;
    // The asset that the bundle is about; none when it names none.
    const Asset* main() const { return main_.empty() ? nullptr : find(main_); }

private:
    void read(std::string_view file);

    Bytes bytes_;
    std::string main_;
    std::vector<Asset> assets_;
};

} // namespace engine
