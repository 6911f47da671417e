/*
 * Turns the bytes of a packed file into a list of assets whose contents are views into those
 * bytes. open and isWhole share read, which throws at the first damage it meets; open logs that
 * and gives none, while isWhole goes on to test the pictures and sounds. The views hold only as
 * long as the bytes they were cut from.
 */
#include "engine/Bundle.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Reflect.h"
#include "engine/draw/Picture.h"
#include "engine/file/Files.h"
#include "engine/sound/SoundClip.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

constexpr std::string_view firstWord = "BUNDLE1\n";
// The word's eight bytes and four of length: the index begins at byte 12.
constexpr size_t indexStart = firstWord.size() + 4;

Bundle::Kind kindNamed(std::string_view name) {
    using enum Bundle::Kind;
    if (name == "texture") return Texture;
    if (name == "atlas") return Atlas;
    if (name == "template") return Template;
    if (name == "animation") return Animation;
    if (name == "sound") return Sound;
    // An unknown kind is no error; the asset is kept as Data.
    return Data;
}

// The part of the bytes that an index entry names.
std::string_view part(std::string_view bytes, const Json& asset) {
    const double at = asset["at"].asNumber(), size = asset["size"].asNumber();
    // Tested before the casts, and negated so that NaN is refused too. With 1000 bytes, an asset
    // at 900 may have a size of 100, but not 101.
    if (!(at >= 0 && size >= 0 && at <= double(bytes.size()) && size <= double(bytes.size()) - at))
        throw std::runtime_error("\"" + asset["path"].asText() + "\" lies outside of the file");
    return bytes.substr(size_t(at), size_t(size));
}

} // namespace

std::shared_ptr<const Bundle> Bundle::open(const std::filesystem::path& file) {
    const auto bytes = Files::map(file);
    if (!bytes) return nullptr;
    auto bundle = std::make_shared<Bundle>();
    bundle->bytes_ = *bytes;
    try {
        // Reads from the bundle's own bytes_, set just before, so that the assets' views last as
        // long as the bundle.
        bundle->read(bundle->bytes_);
        return bundle;
    } catch (const std::exception& error) {
        logError("broken bundle " + file.string() + ": " + error.what());
        return nullptr;
    }
}

bool Bundle::isWhole(const std::filesystem::path& file) {
    const auto bytes = Files::map(file);
    return bytes && guarded(file.string(), [&] {
        Bundle bundle;
        bundle.read(*bytes);
        for (const Asset& asset : bundle.assets_)
            if ((asset.kind == Kind::Texture && !Picture::isWhole(asset.bytes, asset.path)) ||
                (asset.kind == Kind::Sound && !SoundClip::isWhole(asset.bytes)))
                throw std::runtime_error("\"" + asset.path + "\" is damaged");
    });
}

void Bundle::read(std::string_view file) {
    if (file.size() < indexStart || !file.starts_with(firstWord)) throw std::runtime_error("it is no bundle");
    size_t length = 0;
    // Goes from byte 11 down to 8, as the lowest byte comes first in the file: 2C 01 00 00 gives
    // 0x012C, which is 300. The cast keeps bytes above 127 from turning negative.
    for (size_t i = indexStart; i-- > firstWord.size();) length = length << 8 | uint8_t(file[i]);
    if (length > file.size() - indexStart) throw std::runtime_error("it ends within its index");

    const Json index = Json::parse(file.substr(indexStart, length));
    const std::string_view bytes = file.substr(indexStart + length);
    main_ = index["main"].asText();
    for (const Json& asset : index["assets"].items())
        assets_.push_back({asset["path"].asText(), kindNamed(asset["kind"].asText()), part(bytes, asset)});
}

const Bundle::Asset* Bundle::find(std::string_view path) const {
    // Of several assets with the same path, the one packed first wins.
    const auto found =
        std::ranges::find_if(assets_, [&](const Asset& asset) { return sameIgnoringCase(asset.path, path); });
    return found == assets_.end() ? nullptr : &*found;
}

} // namespace engine
