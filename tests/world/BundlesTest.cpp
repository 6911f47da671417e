// The bundles that world/build has packed: everything in them that names another thing in them finds it.
#include "engine/Bundle.h"
#include "engine/Json.h"
#include "engine/animation/Animation.h"

#include <gtest/gtest.h>

namespace {

using engine::Bundle;
using engine::Json;

// Assets name each other relative to this folder, while the bundles list them by their full path,
// so it is put in front before each search.
const std::string root = "assets/editor/resources/asset/";

// Reading the animation asks for its pictures through the callback. An empty texture is enough as
// an answer, because only the names are checked.
void expectAnimationFindsItsPictures(const Bundle& bundle, const Bundle::Asset& asset) {
    const auto animation = engine::Animation::read(asset.bytes, asset.path, [&](const std::string& image) {
        EXPECT_TRUE(bundle.find(root + image)) << asset.path << ": " << image;
        return engine::TexturePtr();
    });
    EXPECT_TRUE(animation) << asset.path;
}

// Expects the AnimationPlayer on the template's first child. The animation is named without its
// extension, which is added here; the paths in an atlas already have theirs.
void expectTemplateFindsItsAnimation(const Bundle& bundle, const Bundle::Asset& asset) {
    const Json json = Json::parse(asset.bytes);
    const std::string path = json["children"].items().at(0)["AnimationPlayer"]["animation"].asText();
    EXPECT_TRUE(bundle.find(root + path + ".json")) << asset.path << ": " << path;
}

void expectAtlasFindsItsPictures(const Bundle& bundle, const Bundle::Asset& asset) {
    const Json json = Json::parse(asset.bytes);
    for (const auto& [name, path] : json.members())
        EXPECT_TRUE(bundle.find(root + path.asText())) << asset.path << ": " << name;
}

TEST(BundlesTest, HoldTogether) {
    const std::filesystem::path folder = "build/bundles";
    if (!exists(folder)) GTEST_SKIP() << "world/build has not run";
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file()) continue;
        const auto bundle = Bundle::open(file.path());
        // Stops the test here, since the bundle is dereferenced right below.
        ASSERT_TRUE(bundle) << file.path();
        EXPECT_TRUE(bundle->main()) << file.path();
        ++count;
        for (const auto& asset : bundle->assets()) {
            if (asset.kind == Bundle::Kind::Animation) expectAnimationFindsItsPictures(*bundle, asset);
            if (asset.kind == Bundle::Kind::Template) expectTemplateFindsItsAnimation(*bundle, asset);
            if (asset.kind == Bundle::Kind::Atlas) expectAtlasFindsItsPictures(*bundle, asset);
        }
    }
    // An empty or half-built folder would pass every check in the loop, so the number of bundles
    // is checked too.
    EXPECT_GT(count, 300);
}

} // namespace
